import { Directive, input, type OnInit } from '@angular/core';
import '../feedback/notifications/vx-notifications';
import type { VxNotifications } from '../feedback/notifications/vx-notifications';
import { KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-notifications' })
export class VxNotificationsProxy extends KitProxy<VxNotifications> implements OnInit {
  readonly position = input<VxNotifications['position']>();

  /**
   * Sets the layout at once. The element itself sets it only when the window is resized, which never happens on a
   * phone, and the notices would cover the icons of the bar.
   */
  ngOnInit(): void {
    this.element.handleResize();
  }
}
