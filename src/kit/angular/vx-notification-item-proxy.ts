import { Directive, input } from '@angular/core';
import '../feedback/notifications/vx-notification-item';
import type { VxNotificationItem } from '../feedback/notifications/vx-notification-item';
import { flag, KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-notification-item' })
export class VxNotificationItemProxy extends KitProxy<VxNotificationItem> {
  readonly label = input<string>();
  readonly message = input<string>();
  readonly type = input<VxNotificationItem['type']>();
  readonly duration = input<string>();
  readonly icon = input<string>();
  readonly iconColor = input<string>();
  readonly visible = input(false, { transform: flag });
  readonly sticky = input(false, { transform: flag });
  readonly flat = input(false, { transform: flag });
  readonly new = input(false, { transform: flag });
  readonly compact = input(false, { transform: flag });
  readonly inline = input(false, { transform: flag });
}
