import { afterNextRender, DestroyRef, Directive, ElementRef, booleanAttribute, inject, input } from '@angular/core';

/** Takes the focus when the element appears, and returns it when the element disappears. */
@Directive({ selector: '[appTakeFocus]' })
export class TakeFocusDirective {
  readonly appTakeFocus = input(true, { transform: booleanAttribute });

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let former = document.activeElement;
    afterNextRender(async () => {
      if (!this.appTakeFocus()) return;
      // Elements of the kit cannot be focused before they have rendered.
      await (element as Partial<{ updateComplete: Promise<unknown> }>).updateComplete;
      // The button that opened this may be disabled or gone by now, and the focus somewhere else: return it there.
      if (!former?.isConnected || former === document.body) former = document.activeElement;
      element.focus({ preventScroll: true });
    });
    inject(DestroyRef).onDestroy(() => {
      // Return the focus only if the user has not moved it elsewhere.
      const isHeld = [element, document.body, null].includes(document.activeElement as HTMLElement | null);
      if (isHeld && former instanceof HTMLElement && former.isConnected) former.focus({ preventScroll: true });
    });
  }
}
