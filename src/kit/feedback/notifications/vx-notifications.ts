import { html } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { KitElement } from '../../foundation/kit-element';
import { KitBreakpoints } from '../../foundation/platform';
import { sharedStyles } from '../../foundation/shared-styles';
import { enterTopLayer, leaveTopLayer } from '../../overlays/layers/top-layer';
import { WindowResizeMixin } from '../window-resize-mixin';
import { VxNotificationItem } from './vx-notification-item';
import { styles } from './vx-notifications.styles';

/**
 * A column of notices in a corner of the window, or a bar of `compact` ones along its lower edge, also above open dialogs.
 *
 * @slot - The notices.
 */
@customElement('vx-notifications')
export class VxNotifications extends WindowResizeMixin(KitElement) {
  static override readonly styles = [sharedStyles, styles];

  @property({ reflect: true }) position: 'top-right' | 'top-left' | 'bottom-right' | 'bottom-left' | 'bottom' =
    'top-right';
  /** As wide as the window, below the bar at its top. Follows each resize of the window. */
  @property({ type: Boolean, reflect: true }) mobile?: boolean;

  constructor() {
    super();
    // The cards' events do not bubble, so listen in the capture phase.
    this.addEventListener('visible-changed', this.handleVisible, true);
  }

  override connectedCallback(): void {
    super.connectedCallback();
    // Screen readers finish what they are reading before a new notice.
    this.ariaLive ??= 'polite';
    // They tell only what comes into a place that they know, and Firefox takes whatever becomes a popover for a new one.
    this.popover = 'manual';
  }

  override disconnectedCallback(): void {
    super.disconnectedCallback();
    leaveTopLayer(this);
  }

  override handleResize(): void {
    this.mobile = document.documentElement.clientWidth < KitBreakpoints.small;
  }

  private handleVisible({ target }: Event): void {
    // Enter again for each card, to show above everything that was opened since the last one.
    if (target instanceof VxNotificationItem && target.visible) enterTopLayer(this);
  }

  protected override render(): unknown {
    return html`<slot></slot>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-notifications': VxNotifications;
  }
}
