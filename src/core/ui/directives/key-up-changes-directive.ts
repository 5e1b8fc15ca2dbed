import { Directive, inject, output } from '@angular/core';
import { NgControl } from '@angular/forms';

/** Reports with each key that the text differs from what it was when the field got the focus. */
@Directive({ selector: '[appKeyUpChanges]', host: { '(focus)': 'remember()', '(keyup)': 'compare()' } })
export class KeyUpChangesDirective {
  readonly valueChanged = output<void>();
  private readonly control = inject(NgControl);
  private originalValue: unknown;

  protected remember(): void {
    this.originalValue = this.control.value;
  }

  protected compare(): void {
    if (this.control.value !== this.originalValue) this.valueChanged.emit();
  }
}
