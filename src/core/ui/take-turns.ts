import { afterRenderEffect, ElementRef, inject, type Signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { outward } from '../../kit/overlays/placement/surroundings';
import { ScreenMode } from '../state/frame/screen-mode';
import { scrollPageToTop } from './scroll-page-to-top';

/** What an element lies in and is scrolled, and how far. */
function scrolledAround(element: Element): [Element, number][] {
  const places: [Element, number][] = [];
  for (let at = outward(element); at; at = outward(at)) {
    if (at instanceof Element && at.scrollTop) places.push([at, at.scrollTop]);
  }
  return places;
}

/**
 * In a narrow window, a list and the details of one entry take turns. This moves the keyboard's focus along: into the
 * details, and back to the entry, which then stands where it was. Call it in a component's constructor.
 */
export function takeTurns(showsDetails: Signal<boolean>, enter: () => void, leave: () => void): void {
  const screen = inject(ScreenMode);
  const host = inject<ElementRef<Element>>(ElementRef).nativeElement;
  let places: [Element, number][] = [];
  let did = false;
  // As an entry is pressed: by the time that the details show, the page around the list has moved.
  fromEvent(document, 'click', { capture: true })
    .pipe(takeUntilDestroyed())
    .subscribe(() => {
      if (!untracked(showsDetails)) places = scrolledAround(host);
    });
  afterRenderEffect(() => {
    const does = showsDetails();
    if (does !== did && !screen.isDesktopView) {
      untracked(does ? enter : leave);
      // In low windows the page is still scrolled as the list was, and not every browser shows where the focus goes.
      if (does) scrollPageToTop();
      // What stands above the list may only come back with the next turn.
      else requestAnimationFrame(() => places.forEach(([scroller, top]) => (scroller.scrollTop = top)));
    }
    did = does;
  });
}

/** Moves the focus to the row of a table that has the given id. */
export function focusRow(list: Element, id: string | undefined): void {
  const row = id && list.querySelector<HTMLElement>(`vx-table-row[id="${CSS.escape(id)}"]`);
  if (!row) return;
  // The table makes the row that has the focus its only stop.
  row.tabIndex = 0;
  row.focus();
}
