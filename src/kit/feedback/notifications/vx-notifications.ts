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
 * A column of notices in a corner of the window, above open dialogs too.
 *
 * @slot - The notices.
 */
@customElement('vx-notifications')
export class VxNotifications extends WindowResizeMixin(KitElement) {
  static override readonly styles = [sharedStyles, styles];

  @property({ reflect: true }) position: 'top-right' | 'top-left' | 'bottom-right' | 'bottom-left' = 'top-right';
  /** As wide as the window, below the bar at its top. Follows each resize of the window. */
  @property({ type: Boolean, reflect: true }) mobile?: boolean;

  constructor() {
    super();
    // These events stay with the cards, but on their way to them they come by here.
    this.addEventListener('visible-changed', this.handleVisible, true);
  }

  override connectedCallback(): void {
    super.connectedCallback();
    // New notices are read out when the reader has come to an end.
    this.ariaLive ??= 'polite';
  }

  override disconnectedCallback(): void {
    super.disconnectedCallback();
    leaveTopLayer(this);
  }

  override handleResize(): void {
    this.mobile = document.documentElement.clientWidth < KitBreakpoints.small;
  }

  private handleVisible({ target }: Event): void {
    // Again for each card, so that it shows over whatever was opened since the last one.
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
