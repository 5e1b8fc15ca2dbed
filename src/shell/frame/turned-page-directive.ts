import { afterNextRender, DestroyRef, Directive, ElementRef, inject } from '@angular/core';
import { focusedElement, isInside, watchScrolls } from '../../kit/overlays/placement/surroundings';

/** Where to look for what is being read, as parts of the window's height. */
const heights = [0.5, 0.4, 0.6, 0.3, 0.7];

/**
 * Keeps what somebody fills in or reads in sight when a phone or tablet is turned: the page is laid out anew then, and in
 * a low window another element scrolls.
 */
@Directive({ selector: 'main[appTurnedPage]', host: { '(window:resize)': 'turn()' } })
export class TurnedPageDirective {
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private place: Element | undefined;
  private width = window.innerWidth;
  private waiting: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    const destroyRef = inject(DestroyRef);
    // Heard from within, the page itself counts among what scrolls.
    const listen = (): (() => void) => watchScrolls(this.page.firstElementChild!, () => this.wait(() => this.note()));
    afterNextRender(() => destroyRef.onDestroy(listen()));
  }

  protected turn(): void {
    // A phone's keyboard changes the height alone, and the browser minds the field.
    if (window.innerWidth === this.width) return;
    this.width = window.innerWidth;
    const focused = focusedElement();
    const place = focused && focused !== this.page && isInside(this.page, focused) ? focused : this.place;
    this.wait(() => {
      if (place?.isConnected && !isInSight(place)) place.scrollIntoView({ block: 'center' });
    });
  }

  private wait(next: () => void): void {
    clearTimeout(this.waiting);
    this.waiting = setTimeout(next, 150);
  }

  private note(): void {
    this.place = heights
      .map((height) => document.elementFromPoint(window.innerWidth / 2, window.innerHeight * height))
      .find((element) => element && this.page.contains(element) && element.clientHeight < window.innerHeight / 2)!;
  }
}

function isInSight(element: Element): boolean {
  const { top, bottom } = element.getBoundingClientRect();
  return top >= 0 && bottom <= window.innerHeight;
}
