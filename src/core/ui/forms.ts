import type { AbstractControl, ValidationErrors } from '@angular/forms';

/** Makes a form count as untouched, unless it was changed without a touch, as a page does when it fills the form. */
export function resetFormState(form: AbstractControl | null | undefined): void {
  if (!form || (form.dirty && form.untouched)) return;
  form.markAsPristine();
  form.markAsUntouched();
}

/** Validators of a procedure's duration in minutes. */
export const DurationValidator = {
  /** At most three days. */
  checkDuration(control: AbstractControl): ValidationErrors | null {
    const minutes = Number(control.value);
    return minutes < 0 || minutes > 4320 ? { checkDuration: false } : null;
  },
};

export function toFlagObject(names: readonly string[]): Record<string, true> {
  return Object.fromEntries(names.map((name) => [name, true]));
}

export function trimOrEmpty<T extends string | null | undefined>(text: T): T {
  return (text ? text.trim() : text) as T;
}
