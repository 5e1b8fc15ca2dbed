import { Directive, input } from '@angular/core';
import '../feedback/spinner/vx-spinner';
import type { VxSpinner } from '../feedback/spinner/vx-spinner';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-spinner' })
export class VxSpinnerProxy extends KitProxy<VxSpinner> {
  readonly label = input<string>();
  readonly size = input<VxSpinner['size']>();
  readonly overlay = input(false, { transform: flag });
}
