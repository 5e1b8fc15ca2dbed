import { Directive, ElementRef, inject, type OnInit, output } from '@angular/core';
import type { ControlValueAccessor } from '@angular/forms';

/**
 * Joins one property of a kit element to a form control and to `(userChange)`, and reports only what the user changed:
 * it remembers what was last written or reported and stays silent about anything equal to that.
 */
@Directive()
export abstract class KitValueAccessorBase<V = unknown, E extends HTMLElement = HTMLElement>
  implements ControlValueAccessor, OnInit
{
  /** The new value, each time the user has changed it; never a value that the page itself has set. */
  readonly userChange = output<V>();

  protected readonly element = inject<ElementRef<E>>(ElementRef).nativeElement;
  protected abstract lastValue: V;
  /** How many values written by the page the element is still taking over. */
  protected writes = 0;
  private onChange: (value: V) => void = () => undefined;
  private onTouched: () => void = () => undefined;
  /**
   * Whether the page has written its first values. Changes before that are the element's own initial state, and are not
   * reported.
   */
  private isBound = false;

  protected abstract read(): V;
  abstract writeValue(value: unknown): void;

  /** Called for every property that a template has written. */
  abstract handleWritten(property: string, value: unknown): void;

  protected isSame(a: V, b: V): boolean {
    return a === b;
  }

  ngOnInit(): void {
    this.isBound = true;
  }

  registerOnChange(callback: (value: V) => void): void {
    this.onChange = callback;
  }

  registerOnTouched(callback: () => void): void {
    this.onTouched = callback;
  }

  setDisabledState(isDisabled: boolean): void {
    (this.element as { disabled?: boolean }).disabled = isDisabled;
  }

  protected handleChange(event: Event): void {
    // Ignore the events of fields inside this one, which bubble up to here.
    if (event.target !== this.element) return;
    const value = this.read();
    if (this.isSame(value, this.lastValue)) return;
    this.lastValue = value;
    this.report(value);
  }

  /**
   * Waits until the element has taken over a written property. The changes that it announces until then are not the
   * user's.
   */
  protected async settle(): Promise<void> {
    const element = this.element as HTMLElement & { readonly updateComplete?: Promise<boolean> };
    this.writes += 1;
    while ((await element.updateComplete) === false);
    this.writes -= 1;
  }

  protected report(value: V): void {
    if (!this.isBound) return;
    this.onChange(value);
    this.userChange.emit(value);
  }

  protected handleBlur(event: Event): void {
    if (event.target === this.element) this.onTouched();
  }
}
