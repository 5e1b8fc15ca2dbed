import { DOCUMENT, inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { distinctUntilChanged, filter, first, map, skip, switchMap, take, timer } from 'rxjs';

/** How often a heading is looked for, every tenth of a second: some come with the data of their page. */
const looks = 10;

/**
 * What has led to another page often goes with the one that is left, and the focus with it. The keyboard then goes on at the
 * new page's heading, and a screen reader says where one is; a page without a heading is read out by its title.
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
        // The browser itself begins at the top of what it loads, and nobody sees the way back from the sign-in.
        filter((path) => !path.endsWith('/callback')),
        distinctUntilChanged(),
        skip(1),
        // Menus that close give the focus back first, and some pages take it themselves.
        switchMap(() =>
          timer(100, 100).pipe(
            take(looks),
            map((look) => this.heading() ?? (look === looks - 1 ? this.page : null)),
            first((start) => start !== null, null),
          ),
        ),
      )
      .subscribe((start) => start && this.begin(start));
  }

  private get page(): HTMLElement | null {
    return this.document.querySelector('main');
  }

  private heading(): HTMLElement | undefined {
    const headings = this.page?.querySelectorAll<HTMLElement>('h1, [role="heading"][aria-level="1"]') ?? [];
    return [...headings].find((heading) => heading.checkVisibility({ visibilityProperty: true }));
  }

  private begin(start: HTMLElement): void {
    const { activeElement, body, title } = this.document;
    if (activeElement && activeElement !== body && activeElement !== this.page) return;
    // It may have it from the page before, whose title it still bears.
    this.page?.blur();
    const isPage = start === this.page;
    if (isPage) {
      start.setAttribute('aria-label', title);
      start.style.outline = 'none';
    }
    start.tabIndex = -1;
    start.focus({ preventScroll: true });
    const end = (): void => {
      start.removeAttribute('tabindex');
      if (isPage) start.removeAttribute('aria-label');
    };
    start.addEventListener('blur', end, { once: true });
  }
}
