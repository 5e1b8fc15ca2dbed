import { Directive, ElementRef, inject, type OnChanges, type SimpleChanges } from '@angular/core';
import { KitValueAccessorBase } from './kit-value-accessor-base';

/** What a template may write into a boolean input: a value, or the attribute without one. */
type Flag = boolean | '' | null | undefined;

/** An attribute without a value arrives as an empty text, and means true. */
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
 * Copies the inputs of a binding to the element's properties of the same names. Undefined restores the property's
 * default, so that a component can pass on its own optional inputs.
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
