import { Directive, type DoCheck, ElementRef, inject } from '@angular/core';
import { outward } from '../../../kit/overlays/placement/surroundings';

export const entries = 'li, [role="listitem"], [role="group"], vx-table-row:not([slot])';

/** So many entries are remembered, because the first ones may be those that disappear. */
const remembered = 20;

function scrollerOf(element: Element): Element {
  for (let at = outward(element); at; at = outward(at)) {
    if (!(at instanceof Element) || at.scrollHeight <= at.clientHeight) continue;
    if (/auto|scroll/.test(getComputedStyle(at).overflowY)) return at;
  }
  return document.scrollingElement!;
}

/** The first of some entries that reaches below a height of the window, by its index. */
function firstBelow(height: number, all: ArrayLike<Element>): number {
  let [from, to] = [0, all.length - 1];
  while (from < to) {
    const middle = (from + to) >> 1;
    if (all[middle]!.getBoundingClientRect().bottom > height) to = middle;
    else from = middle + 1;
  }
  return from;
}

/**
 * Keeps what is read in its place when entries come or go above it. Most browsers do that by themselves, but not Safari,
 * nor any browser on an iPhone.
 */
@Directive()
export class KeepsScrollDirective implements DoCheck {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly isNeeded = !CSS.supports('overflow-anchor', 'auto');
  private isDrawing = false;

  /** Is called before the entries are drawn anew. */
  ngDoCheck(): void {
    if (!this.isNeeded || this.isDrawing) return;
    const all = this.element.querySelectorAll(entries);
    const scroller = all[0] && scrollerOf(all[0]);
    if (!scroller?.scrollTop) return;
    const { scrollTop } = scroller;
    const first = firstBelow(Math.max(scroller.getBoundingClientRect().top, 0), all);
    const places = [...all]
      .slice(first, first + remembered)
      .map((entry) => ({ entry, top: entry.getBoundingClientRect().top }));
    this.isDrawing = true;
    requestAnimationFrame(() => {
      this.isDrawing = false;
      const isAtEnd = scroller.scrollTop + scroller.clientHeight >= scroller.scrollHeight - 1;
      // Somebody has scrolled meanwhile, or the page to a new list. A list that became shorter has only moved its end up.
      if (scroller.scrollTop !== scrollTop && !isAtEnd) return;
      const place = places.find(({ entry }) => entry.isConnected);
      if (place) scroller.scrollTop += place.entry.getBoundingClientRect().top - place.top;
    });
  }
}
