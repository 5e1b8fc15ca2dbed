import { DestroyRef, DOCUMENT, effect, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { distinctUntilChanged, filter, map, skip } from 'rxjs';
import { type Notice, VxuiNotificationService } from '../state/frame/vxui-notification-service';

/** What the user fills in. */
const fields = [
  'input, textarea, select',
  'vx-checkbox, vx-datepicker, vx-dropdown, vx-input-number, vx-input-text, vx-radio-button, vx-search, vx-tag, vx-timepicker',
].join();
/** A press there does nothing: it is the second one of a double click, whose outcome has just appeared. */
const idle = 'vx-spinner, [disabled], [aria-disabled="true"]';
const dialogs = 'vx-modal, vx-drawer, vx-popover';
const commands =
  'a, button, [role="button"], vx-button, vx-card, vx-icon, vx-menu-item, vx-search, vx-switch, vx-tab-item, vx-table-row, vx-toggle';

/** How long a notice can be read at least if the user was on another page or typing when it appeared, in milliseconds. */
const readable = 2000;

interface Press {
  control: Element;
  /** The address of the page. */
  page: string;
}

interface Origin {
  /** What the user had pressed last when the notice appeared. */
  cause: Press | undefined;
  shownAt: number;
}

/**
 * Ends each notice with the attempt that it tells of: an error when the user tries again, gives up or leaves the page, a
 * success also as soon as something is edited. Typing ends no error, because people correct what it complains of.
 */
export function endNoticesWithTheirAttempt(column: Element): void {
  const document = inject(DOCUMENT);
  const notices = inject(VxuiNotificationService);
  const origins = new WeakMap<Notice, Origin>();
  let pressed: Press | undefined;
  effect(() => {
    for (const notice of notices.column()) {
      if (!origins.has(notice)) origins.set(notice, { cause: pressed, shownAt: performance.now() });
    }
  });

  /** A notice without an origin is so new that it has not been drawn yet. */
  const unread = (notice: Notice): number => {
    const now = performance.now();
    return readable + (origins.get(notice)?.shownAt ?? now) - now;
  };
  const endOnceRead = (notice: Notice): void => {
    if (unread(notice) > 0) setTimeout(() => notices.end(notice), unread(notice));
    else notices.end(notice);
  };
  const endSuccesses = (): void =>
    notices.outcomes().forEach((notice) => notice.type !== 'error' && endOnceRead(notice));

  const press = (event: Event): void => {
    const target = event.target instanceof Element ? event.target : null;
    if (!target || column.contains(target) || target.closest(idle)) return;
    const field = target.closest(fields);
    const command = field ? null : target.closest(commands);
    // The frame of a dialog holds its close icon.
    const isCommand = command !== null || target.matches(dialogs) || (event as KeyboardEvent).key === 'Escape';
    if (!field && !isCommand) return;
    pressed = { control: field ?? command ?? target, page: document.location.pathname };
    if (field) endSuccesses();
    for (const notice of notices.outcomes()) {
      const cause = origins.get(notice)?.cause;
      if (cause?.control === pressed.control || (isCommand && cause?.page === pressed.page)) notices.end(notice);
      else if (isCommand) endOnceRead(notice);
    }
  };
  const listening = new AbortController();
  inject(DestroyRef).onDestroy(() => listening.abort());
  const options = { capture: true, signal: listening.signal };
  document.addEventListener('click', press, options);
  document.addEventListener('keydown', (event) => ['Enter', 'Escape'].includes(event.key) && press(event), options);
  document.addEventListener('input', endSuccesses, options);

  inject(Router)
    .events.pipe(
      filter((event) => event instanceof NavigationEnd),
      map(({ urlAfterRedirects }) => urlAfterRedirects.replace(/[?#].*/, '')),
      distinctUntilChanged(),
      skip(1),
      takeUntilDestroyed(),
    )
    // A notice that has just appeared tells of the step that has led to this page.
    .subscribe(() => notices.outcomes().forEach((notice) => unread(notice) <= 0 && notices.end(notice)));
}
