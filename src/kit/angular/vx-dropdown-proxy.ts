import { Directive, input } from '@angular/core';
import '../foundation/dropdown/vx-dropdown';
import type { VxDropdown } from '../foundation/dropdown/vx-dropdown';
import { count, flag, KitProxy } from './kit-proxy';
import { KitValueAccessor } from './kit-value-accessor';

@Directive({ selector: 'vx-dropdown', hostDirectives: [{ directive: KitValueAccessor, outputs: ['userChange'] }] })
export class VxDropdownProxy extends KitProxy<VxDropdown> {
  readonly label = input<string>();
  readonly value = input<string | null>();
  readonly icon = input<string>();
  readonly errorMessage = input<string | null>();
  readonly hint = input<string | null>();
  readonly items = input(undefined, { transform: count });
  readonly display = input<'label' | 'value'>();
  readonly active = input(false, { transform: flag });
  readonly disabled = input(false, { transform: flag });
  readonly mandatory = input(false, { transform: flag });
  readonly readonly = input(false, { transform: flag });
  readonly error = input(false, { transform: flag });
  readonly success = input(false, { transform: flag });
  readonly safety = input(false, { transform: flag });
  readonly condensed = input(false, { transform: flag });
  readonly multiSelect = input(false, { transform: flag });
  readonly noBorder = input(false, { transform: flag });
  readonly noClear = input(true, { transform: flag });
  readonly editable = input(false, { transform: flag });
}
