import { HttpErrorResponse, HttpStatusCode } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import {
  catchError,
  defer,
  EMPTY,
  exhaustMap,
  finalize,
  fromEvent,
  interval,
  isObservable,
  map,
  merge,
  type Observable,
  of,
  retry,
  Subject,
  switchMap,
  take,
  takeWhile,
  tap,
  throwError,
  timeout,
  timer,
} from 'rxjs';
import { environment } from '../environment';
import { UnsavedWork } from '../state/editing/unsaved-work';
import { type Notice, type NoticeItem, VxuiNotificationService } from '../state/frame/vxui-notification-service';
import { isAnswered } from './error-message';

/**
 * How one recognises what has become of a command whose answer got lost:
 *
 * - A stream reads what is stored. It gives what the command would have answered, or undefined if it was not carried
 *   out.
 * - "repeatable": sending the command again does no harm, and tells.
 * - `later`: "repeatable" for some seconds. Whoever was told of an error may have changed their mind after that, so from
 *   then on the stream only reads what is stored.
 * - "background": nobody waits for the answer, and the next such command makes up for a lost one.
 * - `lookAt`: nothing that can be read shows it. Services that know repeated calls by their key are asked again; with
 *   all others the user has to look, and is told where.
 */
export type Outcome<T> =
  Observable<T | undefined> | { later: Observable<T | undefined> } | 'repeatable' | 'background' | { lookAt: string };

interface Attempt<T> {
  /** The same for the same command, however often it is sent. For what a form creates it is the form itself. */
  name: unknown;
  /** What a form creates. Its content may be corrected between two attempts. */
  record?: SentRecord;
  /** All attempts carry the same key, until one of them is answered. */
  send: (key: string) => Observable<T>;
  outcome: Outcome<T>;
}

interface SentRecord {
  name?: string;
  content: string;
}

/** A command that may have been carried out although the user was told of an error. */
interface Doubt {
  key: string;
  stored?: Observable<unknown>;
  record?: SentRecord;
}

/** How often the outcome is looked for. Between two looks there are one and then two seconds. */
const looks = 3;
const second = 1000;
/** How long the outcome is looked for at most. People cannot do anything else meanwhile. */
const longestSearch = 30 * second;

/** Sends commands, and finds out what has become of those that are not answered. */
@Injectable({ providedIn: 'root' })
export class Outcomes {
  private readonly notices = inject(VxuiNotificationService);
  private readonly pages = inject(UnsavedWork);
  /** By the names of the commands. Those that have arrived after all stay: an open dialog still shows what was before. */
  private readonly doubtful = new Map<unknown, Doubt>();
  private readonly ended = new Subject<void>();
  /** Emits when a command is over, however it went. What pages show may be out of date then. */
  readonly ended$ = this.ended.asObservable();
  private readonly late = new Subject<unknown>();
  /** Emits the name of a command that has arrived after all, once the user has been told so. */
  readonly arrivedLate$ = this.late.asObservable();

  follow<T>({ name, record, send, outcome }: Attempt<T>): Observable<T> {
    if (outcome === 'background') return defer(() => send(crypto.randomUUID()));
    return defer(() => {
      const doubt = this.doubtful.get(name);
      const key = doubt?.key ?? crypto.randomUUID();
      const call = send(key);
      const endSave = this.pages.beginSave();
      const stored = storedBy(outcome);
      const isCorrected = doubt && doubt.record?.content !== record?.content;
      // The same command once more: the first attempt may have arrived after all.
      const first = doubt && !isCorrected && stored ? ifStored(stored) : of(undefined);
      const attempt = first.pipe(
        switchMap((answer) => (answer === undefined ? call : of(answer))),
        catchError((error: unknown) => {
          if (isAnswered(error)) throw error;
          const lost = { key, stored, record };
          this.doubtful.set(name, lost);
          const answer = isObservable(outcome) ? readOutcome(outcome, error) : askAgain(call, outcome);
          return this.look(answer, error).pipe(
            tap({ error: (failure) => isAnswered(failure) || this.goOnLooking(name, lost) }),
          );
        }),
      );
      return (isCorrected ? this.refuseIfStored(doubt) : of(undefined)).pipe(
        switchMap(() => attempt),
        tap({
          next: () => this.doubtful.delete(name),
          // The user knows now that the first attempt has arrived, so the next press creates another record.
          error: ({ status }: HttpErrorResponse) =>
            record && status === HttpStatusCode.Conflict && this.doubtful.delete(name),
        }),
        finalize(() => {
          endSave();
          this.ended.next();
        }),
      );
    });
  }

  /** Whether a command may have been carried out although the user was told of an error, until it is sent again. */
  isInDoubt(name: unknown): boolean {
    return this.doubtful.has(name);
  }

  /** Nothing is created twice: the user is told if a record has arrived as it was before the correction. */
  private refuseIfStored({ stored, record }: Doubt): Observable<unknown> {
    if (!stored) return of(undefined);
    return this.look(ifStored(stored), new HttpErrorResponse({})).pipe(
      tap((found) => {
        if (found === undefined) return;
        const text = `This has arrived already as you first sent it: ${record?.name}`;
        throw conflict(`${text}. Please look at it in the list before you send it again`);
      }),
    );
  }

  /**
   * The user is about to be told of an error, which may prove wrong: after an hour in a cellar, the step that was taken
   * there shows as done. The error then goes.
   */
  private goOnLooking(name: unknown, doubt: Doubt): void {
    const { stored } = doubt;
    if (!stored) return;
    const earlier = this.notices.outcomes();
    const errors = (): Notice[] =>
      this.notices.outcomes().filter((notice) => notice.type === 'error' && !earlier.includes(notice));
    let told: Notice[] | undefined;
    setTimeout(() => (told = errors()), second);
    merge(fromEvent(window, 'online'), interval(longestSearch))
      .pipe(
        takeWhile(() => this.doubtful.get(name) === doubt),
        exhaustMap(() => ifStored(stored).pipe(catchError(() => EMPTY))),
        take(1),
      )
      .subscribe((answer) => {
        if (answer === undefined || this.doubtful.get(name) !== doubt) return;
        // With the old key, a record that is deleted meanwhile could not be created again.
        this.doubtful.set(name, { ...doubt, key: crypto.randomUUID() });
        const wrong = told ?? errors();
        // Whoever was told an hour ago has to know which step it was.
        const subjects = new Set(wrong.flatMap(({ subject }) => subject ?? []));
        // Another press may have failed since, before anything was sent.
        const later = errors().filter(({ subject }) => subject && subjects.has(subject));
        [...wrong, ...later].forEach((notice) => this.notices.end(notice));
        this.notices.showSuccessNotification(['It has arrived after all', ...subjects]);
        this.ended.next();
        this.late.next(name);
      });
  }

  private look<T>(outcome: Observable<T>, lost: unknown): Observable<T> {
    const notice: NoticeItem = { label: 'No answer yet. Looking whether it arrived…', messages: [] };
    // Most answers are found before anybody could read the notice.
    const shown = timer(second / 2).subscribe(() => this.notices.showCustomNotification(notice));
    return outcome.pipe(
      retry({
        count: looks - 1,
        delay: (error: unknown, count) => {
          if (isAnswered(error)) throw error;
          // Nothing can be found out in a lift.
          return navigator.onLine ? timer(count * second) : fromEvent(window, 'online');
        },
      }),
      timeout({ first: longestSearch, with: () => throwError(() => lost) }),
      finalize(() => {
        shown.unsubscribe();
        this.notices.clearNotificationItem(notice);
      }),
    );
  }
}

/** Fails with the command's own error as long as nothing shows that it was carried out. */
export function readOutcome<T>(stored: Observable<T | undefined>, lost: unknown): Observable<T> {
  return stored.pipe(
    map((answer) => {
      if (answer === undefined) throw lost;
      return answer;
    }),
    catchError(() => {
      throw lost;
    }),
  );
}

/** The name of a deletion, by the id of its record. See `Outcomes.isInDoubt`. */
export const deletionOf = (id: string): string => `deletion of ${id}`;

/** What the deletion of a record adds to its call. Pass what reads the record, or finds it in a list. */
export function deletion(id: string, record: Observable<unknown>): { subject: string; outcome: Outcome<null> } {
  const later = record.pipe(
    map((found) => (found === undefined ? null : undefined)),
    catchError((error: HttpErrorResponse) => {
      if (error.status !== HttpStatusCode.NotFound) throw error;
      return of(null);
    }),
  );
  return { subject: deletionOf(id), outcome: { later } };
}

/** What the service refuses to show is not there: a person, for instance, whose invitation has never arrived. */
function ifStored<T>(stored: Observable<T | undefined>): Observable<T | undefined> {
  return stored.pipe(
    catchError((error: unknown) => {
      if (!isAnswered(error)) throw error;
      return of(undefined);
    }),
  );
}

/** For whoever cannot send the same once more: the key that would prevent a second one has gone with the form. */
export function mayHaveArrived(place: string): string {
  return `It may have arrived: look at ${place} before you send it again`;
}

/** What reads whether a command was carried out, if anything does. */
function storedBy<T>(outcome: Outcome<T>): Observable<T | undefined> | undefined {
  if (isObservable(outcome)) return outcome;
  return typeof outcome === 'object' && 'later' in outcome ? outcome.later : undefined;
}

function askAgain<T>(
  call: Observable<T>,
  outcome: Exclude<Outcome<T>, Observable<unknown> | 'background'>,
): Observable<T> {
  if (outcome === 'repeatable' || 'later' in outcome || environment.knowsRepeatedCalls) return call;
  return throwError(() => conflict(mayHaveArrived(outcome.lookAt)));
}

function conflict(message: string): HttpErrorResponse {
  return new HttpErrorResponse({ status: HttpStatusCode.Conflict, error: { message } });
}

/** Reads records again, and takes the answer for the lost one if they show that the command was carried out. */
export function seenIn<T>(answer: Observable<T>, isDone: (answer: T) => boolean): Observable<T | undefined> {
  return answer.pipe(map((found) => (isDone(found) ? found : undefined)));
}
