import { Directive, input, type OnInit } from '@angular/core';
import '../feedback/notifications/vx-notifications';
import type { VxNotifications } from '../feedback/notifications/vx-notifications';
import { KitProxy } from './kit-proxy';

@Directive({ selector: 'vx-notifications' })
export class VxNotificationsProxy extends KitProxy<VxNotifications> implements OnInit {
  readonly position = input<VxNotifications['position']>();

  /** The window of a phone is never resized, and its notices would lie over the icons of the bar. */
  ngOnInit(): void {
    this.element.handleResize();
  }
}
