import { Directive, ElementRef, inject, type OnChanges, type SimpleChanges } from '@angular/core';
import { KitValueAccessorBase } from './kit-value-accessor-base';

/** What a template may write into a switch: a flag, or the bare attribute. */
export type Flag = boolean | '' | null | undefined;

/** Any value but null, undefined and false switches on; the empty text is an attribute without a value. */
export function flag(value: Flag): boolean {
  return value === '' || Boolean(value);
}

/** Hands the inputs of a binding over to the element's properties of the same names. */
@Directive()
export abstract class KitProxy<E extends HTMLElement> implements OnChanges {
  readonly element = inject<ElementRef<E>>(ElementRef).nativeElement;
  private readonly accessor = inject(KitValueAccessorBase, { optional: true, self: true });

  ngOnChanges(changes: SimpleChanges): void {
    for (const [name, { currentValue }] of Object.entries(changes)) {
      (this.element as unknown as Record<string, unknown>)[name] = currentValue;
      this.accessor?.handleWritten(name, currentValue);
    }
  }
}
