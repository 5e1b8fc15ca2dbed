import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import { Place } from '../../state/frame/place';

/**
 * Marks a tab or a menu entry as long as its page is open: `appPlace="manageprocess/tags"`. Written after every navigation,
 * because a press marks the element also when the user then stays where he was.
 */
@Directive({ selector: '[appPlace]' })
export class PlaceDirective {
  /** The page's address below the role's area, or several that the entry stands for. */
  readonly appPlace = input.required<string | readonly string[]>();

  constructor() {
    const place = inject(Place);
    const element = inject<ElementRef<HTMLElement & { active?: boolean }>>(ElementRef).nativeElement;
    effect(() => (element.active = [this.appPlace()].flat().some((page) => place.isIn(page))));
  }
}
