import { html } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { KitElement } from '../../foundation/kit-element';
import { KitBreakpoints } from '../../foundation/platform';
import { sharedStyles } from '../../foundation/shared-styles';
import { enterTopLayer, leaveTopLayer } from '../../overlays/layers/top-layer';
import { focusedElement, isInside } from '../../overlays/placement/surroundings';
import { WindowResizeMixin } from '../window-resize-mixin';
import { VxNotificationItem } from './vx-notification-item';
import { styles } from './vx-notifications.styles';

type Position = 'top-right' | 'top-left' | 'bottom-right' | 'bottom-left';

/** Whether a card hides more than half of an element. */
function hides(card: Element, element: Element): boolean {
  const [over, under] = [card.getBoundingClientRect(), element.getBoundingClientRect()];
  const width = Math.min(over.right, under.right) - Math.max(over.left, under.left);
  const height = Math.min(over.bottom, under.bottom) - Math.max(over.top, under.top);
  return width > 0 && height > 0 && width * height > (under.width * under.height) / 2;
}

/**
 * A column of notices in a corner of the window, also above open dialogs. If it would hide the focused element, it
 * moves to the other end of the window until its notices have gone.
 *
 * @slot - The notices.
 */
@customElement('vx-notifications')
export class VxNotifications extends WindowResizeMixin(KitElement) {
  static override readonly styles = [sharedStyles, styles];

  @property({ reflect: true }) position: Position = 'top-right';
  /** As wide as the window, below the bar at its top. Follows each resize of the window. */
  @property({ type: Boolean, reflect: true }) mobile?: boolean;

  private givenPosition?: Position;

  constructor() {
    super();
    // The cards' events do not bubble, so listen in the capture phase.
    this.addEventListener('visible-changed', this.handleVisible, true);
  }

  override connectedCallback(): void {
    super.connectedCallback();
    // Screen readers finish what they are reading before a new notice.
    this.ariaLive ??= 'polite';
    document.addEventListener('focusin', this.makeWay);
  }

  override disconnectedCallback(): void {
    super.disconnectedCallback();
    document.removeEventListener('focusin', this.makeWay);
    leaveTopLayer(this);
  }

  override handleResize(): void {
    this.mobile = document.documentElement.clientWidth < KitBreakpoints.small;
  }

  private handleVisible({ target }: Event): void {
    if (!(target instanceof VxNotificationItem) || !target.visible) return;
    // Enter again for each card, to show above everything that was opened since the last one.
    enterTopLayer(this);
    if (this.givenPosition && this.cards.length === 1) {
      this.position = this.givenPosition;
      this.givenPosition = undefined;
    }
    requestAnimationFrame(this.makeWay);
  }

  private get cards(): VxNotificationItem[] {
    return [...this.querySelectorAll('vx-notification-item')].filter(({ visible }) => visible);
  }

  private readonly makeWay = (): void => {
    const focused = focusedElement();
    if (!focused || isInside(this, focused) || !this.cards.some((card) => hides(card, focused))) return;
    this.givenPosition ??= this.position;
    const [end, side] = this.position.split('-');
    this.position = `${end === 'top' ? 'bottom' : 'top'}-${side}` as Position;
  };

  protected override render(): unknown {
    return html`<slot></slot>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-notifications': VxNotifications;
  }
}
