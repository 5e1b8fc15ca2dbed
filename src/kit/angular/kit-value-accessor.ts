import { Directive, forwardRef, type Type } from '@angular/core';
import { KitValueAccessorBase } from './kit-value-accessor-base';

function provideAccessor(accessor: () => Type<unknown>) {
  return { provide: KitValueAccessorBase, useExisting: forwardRef(accessor) };
}

interface ValueElement extends HTMLElement {
  value?: string | number | null;
  /** Only the dropdown has this and the following members. */
  multiSelect?: boolean;
  _markedByPage?: boolean;
  _choose?: (value: string) => void;
}

function sorted(list: string): string {
  return list.split(',').sort().join();
}

/**
 * For text field, search field, dropdown, date field and number field. Undefined, null and the empty text count as the
 * same value.
 */
@Directive({
  providers: [provideAccessor(() => KitValueAccessor)],
  host: { '(value-changed)': 'handleChange($event)', '(blur)': 'handleBlur($event)' },
})
export class KitValueAccessor extends KitValueAccessorBase<string, ValueElement> {
  protected lastValue = '';

  handleWritten(property: string, value: unknown): void {
    if (property !== 'value') return;
    this.lastValue = String(value ?? '');
    this.element._choose?.(this.lastValue);
  }

  protected read(): string {
    return String(this.element.value ?? '');
  }

  writeValue(value: unknown): void {
    this.element.value = String(value ?? '');
    this.handleWritten('value', value);
  }

  protected override handleChange(event: Event): void {
    if (event.target === this.element && this.element._markedByPage) this.lastValue = this.read();
    else super.handleChange(event);
  }

  protected override isSame(a: string, b: string): boolean {
    return a === b || (Boolean(this.element.multiSelect) && sorted(a) === sorted(b));
  }
}

interface SwitchElement extends HTMLElement {
  active?: boolean;
}

/** For checkbox, toggle, switch item and menu item. */
@Directive({
  providers: [provideAccessor(() => KitSwitchAccessor)],
  host: { '(active-changed)': 'handleChange($event)', '(blur)': 'handleBlur($event)' },
})
export class KitSwitchAccessor extends KitValueAccessorBase<boolean, SwitchElement> {
  protected lastValue = false;

  handleWritten(property: string, value: unknown): void {
    if (property === 'active') this.lastValue = Boolean(value);
  }

  protected read(): boolean {
    return Boolean(this.element.active);
  }

  writeValue(value: unknown): void {
    this.lastValue = Boolean(value);
    this.element.active = this.lastValue;
  }
}

/** For the radio button, which tells only that it was chosen, never that another one has taken its place. */
@Directive({
  providers: [provideAccessor(() => KitRadioAccessor)],
  host: { '(active-changed)': 'handleChange($event)', '(blur)': 'handleBlur($event)' },
})
export class KitRadioAccessor extends KitValueAccessorBase<boolean, SwitchElement> {
  protected readonly lastValue = false;

  handleWritten(property: string): void {
    if (property === 'active') void this.settle();
  }

  protected read(): boolean {
    return Boolean(this.element.active);
  }

  writeValue(value: unknown): void {
    this.element.active = Boolean(value);
    void this.settle();
  }

  protected override handleChange(event: Event): void {
    if (event.target === this.element && !this.writes && this.read()) this.report(true);
  }
}

interface TimeElement extends HTMLElement {
  h?: string;
  m?: string;
  s?: string;
  amPm?: string;
  mini?: boolean;
  val?: string;
}

/**
 * For the time field, which is written in parts and read as one text. An incomplete time counts as empty, because the
 * element completes it when the user leaves the field.
 */
@Directive({
  providers: [provideAccessor(() => KitTimeAccessor)],
  host: {
    '(h-changed)': 'handleChange($event)',
    '(m-changed)': 'handleChange($event)',
    '(s-changed)': 'handleChange($event)',
    '(am-pm-changed)': 'handleChange($event)',
    '(blur)': 'handleBlur($event)',
  },
})
export class KitTimeAccessor extends KitValueAccessorBase<string, TimeElement> {
  protected lastValue = '';

  handleWritten(property: string): void {
    if (['h', 'm', 's', 'amPm', 'mini', 'clockFormat'].includes(property)) void this.settle();
  }

  protected read(): string {
    const { val = '' } = this.element;
    return val.split(':').every(Boolean) ? val : '';
  }

  writeValue(value: unknown): void {
    const [h = '', m = '', ...rest] = String(value ?? '').split(':');
    const s = this.element.mini ? '' : (rest.shift() ?? '');
    Object.assign(this.element, { h, m, s, amPm: rest[0] ?? '' });
    void this.settle();
  }

  protected override handleChange(event: Event): void {
    if (!this.writes) super.handleChange(event);
  }

  /** The element may complete or round the written time, so its own text is what counts as written. */
  protected override async settle(): Promise<void> {
    await super.settle();
    this.lastValue = this.read();
  }
}
