import { Directive, input } from '@angular/core';
import '../feedback/notifications/vx-notifications';
import type { VxNotifications } from '../feedback/notifications/vx-notifications';
import { KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-notifications' })
export class VxNotificationsProxy extends KitProxy<VxNotifications> {
  readonly position = input<VxNotifications['position']>();
}
