import { DOCUMENT, inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { distinctUntilChanged, filter, first, map, skip, switchMap, take, tap, timer } from 'rxjs';

/** How often to look for the heading, every tenth of a second: some appear only with the page's data. */
const looks = 10;

/**
 * Moves the focus to the heading of each new page, so that the keyboard continues there and a screen reader says where
 * the user is. Otherwise the focus would often be lost, because the pressed link has gone with the old page, or stay in
 * the frame, on the button of a menu that has closed. If a page has no heading, the page itself gets the focus and is
 * read out by its title.
 */
@Injectable({ providedIn: 'root' })
export class PageFocus {
  private readonly document = inject(DOCUMENT);
  private readonly router = inject(Router);

  follow(): void {
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        map(({ urlAfterRedirects }) => urlAfterRedirects.replace(/[?#].*/, '')),
        // Skip the first page, where the browser itself begins at the top, and the return from the sign-in, which
        // nobody sees.
        filter((path) => !path.endsWith('/callback')),
        distinctUntilChanged(),
        skip(1),
        switchMap(() => {
          const isFromFrame = this.isInFrame();
          // Wait a moment: a closing menu first returns the focus, and some pages set it themselves.
          return timer(100, 100).pipe(
            take(looks),
            tap((look) => !look && isFromFrame && this.leaveFrame()),
            map((look) => this.heading() ?? (look === looks - 1 ? this.page : null)),
            first((start) => start !== null, null),
          );
        }),
      )
      .subscribe((start) => start && this.begin(start));
  }

  private get page(): HTMLElement | null {
    return this.document.querySelector<HTMLElement>('main, [role="main"]');
  }

  private heading(): HTMLElement | undefined {
    const headings = this.page?.querySelectorAll<HTMLElement>('h1, [role="heading"][aria-level="1"]') ?? [];
    return [...headings].find((heading) => heading.checkVisibility({ visibilityProperty: true }));
  }

  private isInFrame(): boolean {
    const { activeElement, body } = this.document;
    return activeElement !== body && !this.page?.contains(activeElement);
  }

  /** Gives up the focus of a menu's button, but not that of a tab: from there the arrow keys lead to the next page. */
  private leaveFrame(): void {
    const focused = this.document.activeElement as HTMLElement | null;
    if (this.isInFrame() && !focused?.closest('vx-tabs, [role="dialog"]')) focused?.blur();
  }

  private begin(start: HTMLElement): void {
    const { activeElement, body, title } = this.document;
    if (activeElement && activeElement !== body && activeElement !== this.page) return;
    // `<main>` may still have the focus from the page before: blur it, so that the new title is read out.
    this.page?.blur();
    const isPage = start === this.page;
    if (isPage) start.setAttribute('aria-label', title);
    // There is nothing to press, and the ring would be as wide as the page.
    start.style.outline = 'none';
    start.tabIndex = -1;
    start.focus({ preventScroll: true });
    const end = (): void => {
      start.removeAttribute('tabindex');
      if (isPage) start.removeAttribute('aria-label');
    };
    start.addEventListener('blur', end, { once: true });
  }
}
