import { Directive, HostAttributeToken, inject, input, type SimpleChanges } from '@angular/core';
import '../foundation/loader';
import type { IconSize } from '../foundation/icon/pictogram';
import type { VxIcon } from '../foundation/icon/vx-icon';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-icon' })
export class VxIconProxy extends KitProxy<VxIcon> {
  readonly icon = input<string>();
  readonly size = input<IconSize>();
  readonly color = input<string>();
  readonly badge = input<string>();
  readonly href = input<string>();
  readonly button = input(false, { transform: flag });
  readonly active = input(false, { transform: flag });
  readonly toggle = input(false, { transform: flag });
  readonly disabled = input(false, { transform: flag });

  private readonly givenTabindex = inject(new HostAttributeToken('tabindex'), { optional: true });

  override ngOnChanges(changes: SimpleChanges): void {
    super.ngOnChanges(changes);
    // An icon that is no button leaves the tab order when it is inserted into the document. Angular binds `button` only
    // after that, so put the icon back.
    const isSkipped = this.givenTabindex === null && this.element.tabindex === '-1';
    if (changes['button']?.firstChange && this.button() && isSkipped) this.element.tabindex = '0';
  }
}
