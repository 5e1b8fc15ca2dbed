import { FormControl } from '@angular/forms';
import { DurationValidator, resetFormState } from './forms';

describe('forms', () => {
  it.each([
    [0, null],
    ['4320', null],
    [4321, { checkDuration: false }],
    [-1, { checkDuration: false }],
  ])('of %s minutes: %o', (minutes, errors) => {
    expect(DurationValidator.checkDuration(new FormControl(minutes))).toEqual(errors);
  });

  it('are reset unless they were changed without a touch', () => {
    const touched = new FormControl('');
    touched.markAsDirty();
    touched.markAsTouched();
    const filled = new FormControl('');
    filled.markAsDirty();
    [touched, filled, null].forEach(resetFormState);
    expect([touched.pristine, touched.touched, filled.pristine]).toEqual([true, false, false]);
  });
});
