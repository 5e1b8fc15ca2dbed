import { Directive, ElementRef, inject } from '@angular/core';
import { FieldDirective } from '../field-marks';

/** Takes the error mark of a field away once the field holds a value. */
@Directive({ selector: '[appFieldValidation]', host: { '(value-changed)': 'clearError($event)' } })
export class FieldValidationDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly field = inject(FieldDirective, { optional: true, self: true });

  protected clearError({ target }: Event): void {
    if (!(target as HTMLInputElement).value) return;
    this.field?.clearMark();
    this.element.removeAttribute('error');
  }
}
