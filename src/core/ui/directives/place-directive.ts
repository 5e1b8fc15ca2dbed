import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import { Place } from '../../state/frame/place';

/**
 * Marks a tab or menu entry while its page is open: `appPlace="manageprocess/tags"`. It sets the mark again after every
 * navigation, because a pressed element marks itself even if its page then does not open.
 */
@Directive({ selector: '[appPlace]' })
export class PlaceDirective {
  /** The page's address below the role's area, or several addresses. */
  readonly appPlace = input.required<string | readonly string[]>();

  constructor() {
    const place = inject(Place);
    const element = inject<ElementRef<HTMLElement & { active?: boolean }>>(ElementRef).nativeElement;
    effect(() => (element.active = [this.appPlace()].flat().some((page) => place.isIn(page))));
  }
}
