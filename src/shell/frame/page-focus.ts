import { DOCUMENT, inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { distinctUntilChanged, filter, map, skip, switchMap, timer } from 'rxjs';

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
        // A closing menu first returns the focus, and some pages set it themselves.
        switchMap(() => {
          const isFromFrame = this.isInFrame();
          return timer(100).pipe(map(() => isFromFrame));
        }),
      )
      .subscribe((isFromFrame) => this.begin(isFromFrame));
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

  private begin(isFromFrame: boolean): void {
    const { page } = this;
    const { activeElement: focused, body, title } = this.document;
    const isLost = focused === body || focused === page;
    // From a tab the arrow keys lead to the next page.
    const isLeft = isFromFrame && this.isInFrame() && !focused?.closest('vx-tabs, [role="dialog"][visible]');
    if (!isLost && !isLeft) return;
    const start = this.heading() ?? page;
    if (!start) return;
    // `<main>` may still have the focus from the page before: blur it, so that the new title is read out.
    page?.blur();
    const isPage = start === page;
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
