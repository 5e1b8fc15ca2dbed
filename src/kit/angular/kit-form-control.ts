import { Directive } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { KitValueAccessorBase } from './kit-value-accessor-base';

const other = ':not(input):not(select):not(textarea)';

/**
 * Lets a kit element be bound to a form control. It is a directive of its own, so that pages without forms do not load
 * the code for forms.
 */
@Directive({
  selector: `[formControl]${other},[formControlName]${other},[ngModel]${other}`,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: KitValueAccessorBase, multi: true }],
})
export class KitFormControl {}
