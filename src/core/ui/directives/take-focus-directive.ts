import { afterNextRender, DestroyRef, Directive, ElementRef, booleanAttribute, inject, input } from '@angular/core';

/** Takes the focus when it appears, and gives it back when it goes. */
@Directive({ selector: '[appTakeFocus]' })
export class TakeFocusDirective {
  readonly appTakeFocus = input(true, { transform: booleanAttribute });

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let former = document.activeElement;
    afterNextRender(async () => {
      if (!this.appTakeFocus()) return;
      // Elements of the kit can be focused once they have drawn themselves.
      await (element as Partial<{ updateComplete: Promise<unknown> }>).updateComplete;
      // The button that led here may have been disabled or removed since, and the page has chosen another place.
      if (!former?.isConnected || former === document.body) former = document.activeElement;
      element.focus({ preventScroll: true });
    });
    inject(DestroyRef).onDestroy(() => {
      // Whoever has gone on to something else meanwhile stays there.
      const isHeld = [element, document.body, null].includes(document.activeElement as HTMLElement | null);
      if (isHeld && former instanceof HTMLElement && former.isConnected) former.focus({ preventScroll: true });
    });
  }
}
