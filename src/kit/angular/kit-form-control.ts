import { Directive } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { KitValueAccessorBase } from './kit-value-accessor-base';

const other = ':not(input):not(select):not(textarea)';

/** Lets a kit element be bound to a form control. It stands apart so that pages without forms need not load them. */
@Directive({
  selector: `[formControl]${other},[formControlName]${other},[ngModel]${other}`,
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: KitValueAccessorBase, multi: true }],
})
export class KitFormControl {}
