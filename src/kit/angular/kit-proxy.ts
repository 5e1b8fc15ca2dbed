import { Directive, ElementRef, inject, type OnChanges, type SimpleChanges } from '@angular/core';
import { KitValueAccessorBase } from './kit-value-accessor-base';

/** What a template may write into a switch: a flag, or the bare attribute. */
type Flag = boolean | '' | null | undefined;

/** Any value but null, undefined and false switches on; the empty text is an attribute without a value. */
export function flag(value: Flag): boolean {
  return value === '' || Boolean(value);
}

/** Templates write numbers also as plain attributes: `columns="6"`. */
export function count(value: number | string | undefined): number | undefined {
  return value === undefined ? undefined : Number(value);
}

/** One untouched element of each kind, for the defaults of its properties. */
const untouched = new Map<string, HTMLElement>();

function defaultOf({ localName }: HTMLElement, property: string): unknown {
  if (!untouched.has(localName)) untouched.set(localName, document.createElement(localName));
  return (untouched.get(localName) as unknown as Record<string, unknown>)[property];
}

/**
 * Hands the inputs of a binding over to the element's properties of the same names. Undefined stands for nothing given:
 * the property then has its default, so that a component can pass its own optional inputs on.
 */
@Directive()
export abstract class KitProxy<E extends HTMLElement> implements OnChanges {
  readonly element = inject<ElementRef<E>>(ElementRef).nativeElement;
  private readonly accessor = inject(KitValueAccessorBase, { optional: true, self: true });

  ngOnChanges(changes: SimpleChanges): void {
    for (const [name, { currentValue }] of Object.entries(changes)) {
      const value: unknown = currentValue === undefined ? defaultOf(this.element, name) : currentValue;
      (this.element as unknown as Record<string, unknown>)[name] = value;
      this.accessor?.handleWritten(name, value);
    }
  }
}
