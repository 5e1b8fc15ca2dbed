import { Directive, input } from '@angular/core';
import '../pickers/accordion/vx-accordion';
import type { VxAccordion } from '../pickers/accordion/vx-accordion';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-accordion' })
export class VxAccordionProxy extends KitProxy<VxAccordion> {
  readonly label = input<string>();
  readonly info = input<string | null>();
  readonly icon = input<string>();
  readonly iconColor = input<string>();
  readonly labelRows = input<string>();
  readonly expanded = input(false, { transform: flag });
  readonly flat = input(false, { transform: flag });
  readonly disabled = input(false, { transform: flag });
  readonly arrowInvert = input(false, { transform: flag });
}
