import { afterNextRender, DestroyRef, Directive, ElementRef, booleanAttribute, inject, input } from '@angular/core';

/** Takes the focus when the element appears, and returns it when the element disappears. */
@Directive({ selector: '[appTakeFocus]' })
export class TakeFocusDirective {
  readonly appTakeFocus = input(true, { transform: booleanAttribute });

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let former = placesFrom(document.activeElement);
    afterNextRender(async () => {
      if (!this.appTakeFocus()) return;
      // Elements of the kit cannot be focused before they have rendered.
      await (element as Partial<{ updateComplete: Promise<unknown> }>).updateComplete;
      // The button that opened this may be disabled or gone by now, and the focus somewhere else: return it there.
      if (!former[0]?.isConnected) former = placesFrom(document.activeElement);
      element.focus({ preventScroll: true });
    });
    inject(DestroyRef).onDestroy(() => {
      // Return the focus only if the user has not moved it elsewhere.
      if (![element, document.body, null].includes(document.activeElement as HTMLElement | null)) return;
      for (const place of former) {
        place.focus({ preventScroll: true });
        if (place === document.activeElement) return;
      }
    });
  }
}

/** An element and what lies around it, from the inside out: what was pressed may go, and the part of the page stay. */
function placesFrom(element: Element | null): HTMLElement[] {
  const places: HTMLElement[] = [];
  for (let at = element; at && at !== document.body; at = at.parentElement) places.push(at as HTMLElement);
  return places;
}
