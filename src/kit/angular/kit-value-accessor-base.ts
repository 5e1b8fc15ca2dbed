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
  /** How many writes of the page the element has yet to announce. */
  protected writes = 0;
  private onChange: (value: V) => void = () => undefined;
  private onTouched: () => void = () => undefined;
  /** The page has written its first values. What the element has told of before was its own beginning. */
  private isBound = false;

  protected abstract read(): V;
  protected abstract write(value: unknown): void;

  /** Learns of every property that a template has written. */
  abstract handleWritten(property: string, value: unknown): void;

  protected isSame(a: V, b: V): boolean {
    return a === b;
  }

  ngOnInit(): void {
    this.isBound = true;
  }

  writeValue(value: unknown): void {
    this.write(value);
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
    // Fields hold other fields, whose events pass by here.
    if (event.target !== this.element) return;
    const value = this.read();
    if (this.isSame(value, this.lastValue)) return;
    this.lastValue = value;
    this.report(value);
  }

  /** What the element announces until it has taken over a written property is not the user's doing. */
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
