import { Directive, input } from '@angular/core';
import '../pickers/input-number/vx-input-number';
import type { VxInputNumber } from '../pickers/input-number/vx-input-number';
import { flag, KitProxy } from './kit-proxy';
import { KitValueAccessor } from './kit-value-accessor';

@Directive({ selector: 'vx-input-number', hostDirectives: [{ directive: KitValueAccessor, outputs: ['userChange'] }] })
export class VxInputNumberProxy extends KitProxy<VxInputNumber> {
  readonly label = input<string>();
  readonly value = input<number | string | null>();
  readonly step = input<number | string>();
  readonly min = input<number | string | null>();
  readonly max = input<number | string | null>();
  readonly decimals = input<number | string>();
  readonly hint = input<string | null>();
  readonly errorMessage = input<string | null>();
  readonly readonly = input(false, { transform: flag });
  readonly disabled = input(false, { transform: flag });
  readonly mandatory = input(false, { transform: flag });
  readonly error = input(false, { transform: flag });
  readonly success = input(false, { transform: flag });
  readonly safety = input(false, { transform: flag });
  readonly condensed = input(false, { transform: flag });
  readonly noBorder = input(false, { transform: flag });
  readonly noClear = input(false, { transform: flag });
  readonly noArrows = input(false, { transform: flag });
  readonly keypad = input(false, { transform: flag });
  readonly keypadActive = input(false, { transform: flag });
  readonly keypadDisabled = input(false, { transform: flag });
  readonly inputDisabled = input(false, { transform: flag });
  readonly noValidate = input(false, { transform: flag });
  readonly europeanNumberConvention = input<boolean>();
}
