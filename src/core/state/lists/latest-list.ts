import { DestroyRef, type Signal, inject, signal, untracked } from '@angular/core';
import { EMPTY, type Observable, Subject, type Subscription, defer, finalize, take, takeUntil, tap } from 'rxjs';
import { poll } from './poll';

export interface Page<Row> {
  rows: Row[];
  /** Asks for the next page; missing on the last one. */
  token?: string | null;
  counts?: Record<string, number>;
}

export interface Ask {
  kind: 'first' | 'next' | 'poll';
  token: string | null;
  /** How many rows to read; 0 leaves that to the service. */
  size: number;
}

interface LatestListOptions<Row, Query> {
  /** The current filter, search and order. */
  query: () => Query;
  read: (query: Query, ask: Ask) => Observable<Page<Row>>;
  id: (row: Row) => string;
}

/**
 * Whether two rows are equal as JSON. It does not write JSON for most of them, because every 30 seconds a list may
 * compare a thousand large records.
 */
function isSame(one: unknown, other: unknown): boolean {
  if (one === other) return true;
  if (typeof one !== 'object' || typeof other !== 'object' || !one || !other) return false;
  const kind: unknown = Object.getPrototypeOf(one);
  if (kind !== Object.getPrototypeOf(other)) return false;
  if (kind !== Object.prototype && kind !== Array.prototype) return JSON.stringify(one) === JSON.stringify(other);
  const [before, after] = [one, other] as Record<string, unknown>[];
  const keys = Object.keys(one);
  return keys.length === Object.keys(other).length && keys.every((key) => isSame(before![key], after![key]));
}

/**
 * A list that is read page by page and always shows the answer to the latest query. Only one read is open at a time:
 * reading the first page cancels any other read, reading a further page cancels a poll, and a poll is left out while a
 * page is being read. Make it in a component: it ends with it.
 */
export class LatestList<Row, Query> {
  private readonly shown = signal<readonly Row[]>([]);
  private readonly counted = signal<Record<string, number>>({});
  private readonly open = signal<Ask['kind'] | null>(null);
  private readonly dropped$ = new Subject<void>();
  private readonly answers$ = new Subject<Ask>();
  private readonly failures$ = new Subject<{ ask: Ask; error: unknown }>();
  private readonly destroyRef = inject(DestroyRef);
  private polling?: Subscription;
  private turn = 0;
  private last: { query: Query; size: number; token: string | null } | null = null;
  /** Rows that were saved while a read is open. The answer may still hold their old versions. */
  private readonly replaced = new Map<string, Row>();

  readonly rows: Signal<readonly Row[]> = this.shown.asReadonly();
  /** From the last answer that had counts. */
  readonly counts: Signal<Record<string, number>> = this.counted.asReadonly();
  readonly reading: Signal<Ask['kind'] | null> = this.open.asReadonly();
  /** Emits once `rows` holds the answer. */
  readonly answered$: Observable<Ask> = this.answers$.asObservable();
  /** Emits failed reads. The rows stay, and polling continues. */
  readonly failed$: Observable<{ ask: Ask; error: unknown }> = this.failures$.asObservable();

  constructor(private readonly options: LatestListOptions<Row, Query>) {
    this.destroyRef.onDestroy(() => {
      this.polling?.unsubscribe();
      this.dropped$.next();
      this.answers$.complete();
      this.failures$.complete();
    });
  }

  /** Reads the first page of the current query. `size` is the number of rows. */
  load(size = 0): void {
    this.start({ kind: 'first', token: null, size }, this.options.query);
  }

  /** Reads the next page, unless there is none or a page is already being read. */
  more(): void {
    const last = this.last;
    if (!last?.token || this.isPaging()) return;
    this.start({ kind: 'next', token: last.token, size: last.size }, () => last.query);
  }

  /** Reads the shown rows now and then every 30 seconds. Replaces an earlier polling. */
  poll(paused?: Observable<boolean>): void {
    this.polling?.unsubscribe();
    if (this.destroyRef.destroyed) return;
    const read = () => {
      const size = untracked(this.shown).length;
      return this.isPaging() ? EMPTY : this.ask({ kind: 'poll', token: null, size }, this.options.query);
    };
    // Failures are reported by `failed$`.
    this.polling = poll(read, { paused, onFailure: () => {} }).subscribe();
  }

  /** Replaces a row after it was saved. */
  replace(row: Row): void {
    const id = this.options.id(row);
    if (untracked(this.open)) this.replaced.set(id, row);
    this.shown.update((rows) => rows.map((other) => (this.options.id(other) === id ? row : other)));
  }

  /** Removes a row after it was deleted. */
  remove(row: Row): void {
    const id = this.options.id(row);
    this.shown.update((rows) => rows.filter((other) => this.options.id(other) !== id));
  }

  clear(): void {
    this.dropped$.next();
    this.last = null;
    this.shown.set([]);
    this.counted.set({});
  }

  private isPaging(): boolean {
    const open = untracked(this.open);
    return open === 'first' || open === 'next';
  }

  private start(ask: Ask, query: () => Query): void {
    if (this.destroyRef.destroyed) return;
    this.dropped$.next();
    this.ask(ask, query).subscribe({ error: () => {} });
  }

  private ask(ask: Ask, query: () => Query): Observable<Page<Row>> {
    return defer(() => {
      const turn = ++this.turn;
      // A listener may already have started the next read. Then that one is open, and this must not close it.
      const close = () => {
        if (turn === this.turn) this.open.set(null);
      };
      let asked: Query;
      this.open.set(ask.kind);
      this.replaced.clear();
      return defer(() => untracked(() => this.options.read((asked = query()), ask))).pipe(
        take(1),
        takeUntil(this.dropped$),
        tap({
          next: (page) => {
            this.take(page, ask, asked);
            close();
            this.answers$.next(ask);
          },
          error: (error: unknown) => {
            close();
            this.failures$.next({ ask, error });
          },
        }),
        finalize(close),
      );
    });
  }

  private take(page: Page<Row>, ask: Ask, query: Query): void {
    const { id } = this.options;
    const before = untracked(this.shown);
    const known = new Map(before.map((row) => [id(row), row]));
    const rows = new Map(ask.kind === 'next' ? known : []);
    for (const read of page.rows) {
      const row = this.replaced.get(id(read)) ?? read;
      const old = known.get(id(row));
      rows.set(id(row), old !== undefined && isSame(old, row) ? old : row);
    }
    const after = [...rows.values()];
    if (after.length !== before.length || after.some((row, index) => row !== before[index])) this.shown.set(after);
    if (page.counts) this.counted.set(page.counts);
    this.last = { query, size: ask.size, token: page.token || null };
  }
}
