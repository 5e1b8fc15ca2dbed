/*
 * Turns a record of names into attributes without a value on the host element, anew whenever the
 * input changes; false, null and undefined remove the attribute.
 */
import { Directive, ElementRef, type OnChanges, inject, input } from '@angular/core';

/** Sets each named attribute while its value is true. */
@Directive({ selector: '[appShowHideAttribute]' })
export class ShowHideAttributeDirective implements OnChanges {
  readonly appShowHideAttribute = input<Record<string, boolean | null | undefined>>({});
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  ngOnChanges(): void {
    for (const [name, isSet] of Object.entries(this.appShowHideAttribute())) {
      // A plain undefined would count as no second argument and flip the attribute instead of
      // removing it.
      this.element.toggleAttribute(name, !!isSet);
    }
  }
}
