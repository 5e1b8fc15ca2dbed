import { html, nothing, type PropertyValues } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { SlotContent } from '../../foundation/controllers';
import { dispatchCustomEvent } from '../../foundation/events';
import { KitElement } from '../../foundation/kit-element';
import '../../foundation/loader';
import { sharedStyles } from '../../foundation/shared-styles';
import '../../foundation/text/vx-text';
import { type MessageType, typeIcon } from '../../overlays/panel-parts';
import { styles } from './vx-notification-item.styles';
import './vx-notifications.tokens';

const milliseconds: Readonly<Record<string, number>> = { short: 2000, long: 5000 };

/**
 * A message that the user or a timer closes.
 *
 * @slot - The message, where `message` has none.
 * @slot footer - Buttons, the first one at the right end.
 * @fires close - The card has closed itself. Its owner removes it.
 */
@customElement('vx-notification-item')
export class VxNotificationItem extends KitElement {
  static override readonly styles = [sharedStyles, styles];
  protected static override readonly announced = [
    'label',
    'message',
    'type',
    'visible',
    'sticky',
    'icon',
    'flat',
    'new',
  ];

  private readonly content = new SlotContent(this);

  @property({ reflect: true }) label?: string;
  @property({ reflect: true }) message?: string;
  @property({ reflect: true }) type?: MessageType;
  @property({ type: Boolean, reflect: true }) visible?: boolean;
  /** How long the card shows: "short", "long" or milliseconds. Without it the card stays. */
  @property({ reflect: true }) duration?: string;
  /** Without close icon. */
  @property({ type: Boolean, reflect: true }) sticky?: boolean;
  /** An icon of its own, for a card without type. */
  @property({ reflect: true }) icon?: string;
  @property({ reflect: true, attribute: 'icon-color' }) iconColor?: string;
  /** A row of a list instead of a floating card. */
  @property({ type: Boolean, reflect: true }) flat?: boolean;
  /** Shows a dot. */
  @property({ type: Boolean, reflect: true }) new?: boolean;
  /** Stands within the page, with a bar in the colour of its type, and is read out as it appears. */
  @property({ type: Boolean, reflect: true }) inline?: boolean;
  /** A low row with the close icon beside its text, and below it the button, or beside it where there is room. */
  @property({ type: Boolean, reflect: true }) compact?: boolean;

  private timer?: ReturnType<typeof setTimeout>;

  override connectedCallback(): void {
    super.connectedCallback();
    // The column of notices reads out its own.
    if (this.inline) this.role ??= this.type === 'error' ? 'alert' : 'status';
    if (this.hasUpdated) this.restartTimer();
  }

  override disconnectedCallback(): void {
    super.disconnectedCallback();
    clearTimeout(this.timer);
  }

  protected override updated(changed: PropertyValues<this>): void {
    if (changed.has('visible') && this.isConnected) this.restartTimer();
  }

  private restartTimer(): void {
    clearTimeout(this.timer);
    if (!this.visible || !this.duration) return;
    const time = milliseconds[this.duration] ?? (parseInt(this.duration, 10) || 0);
    this.timer = setTimeout(() => this.close(), time);
  }

  private close(): void {
    clearTimeout(this.timer);
    this.visible = false;
    dispatchCustomEvent(this, 'close');
  }

  protected override render(): unknown {
    return html`${this.label ? this.renderHeader(this.label) : nothing}
      <div class="description">
        ${this.label || this.sticky ? nothing : [this.renderClose(), this.renderBadge()]}
        <vx-text>${this.message || html`<slot></slot>`}</vx-text>
        ${this.label ? nothing : this.renderIcon()}
      </div>
      <div class="footer" ?hidden=${this.content.isEmpty('footer')}><slot name="footer"></slot></div>`;
  }

  private renderHeader(label: string): unknown {
    return html`<div class="header">
      ${this.renderIcon(this.iconColor)}
      <vx-text class="label" size="header-2">${label}</vx-text>
      ${this.renderBadge()} ${this.sticky ? nothing : this.renderClose()}
    </div>`;
  }

  private renderIcon(color?: string): unknown {
    const icon = typeIcon(this.type);
    if (icon !== nothing || !this.icon) return icon;
    return html`<vx-icon icon=${this.icon} size="s" .color=${color}></vx-icon>`;
  }

  private renderBadge(): unknown {
    return this.new ? html`<vx-badge></vx-badge>` : nothing;
  }

  private renderClose(): unknown {
    return html`<vx-icon button icon="cancel" size="s" aria-label="Close" @click=${this.close}></vx-icon>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-notification-item': VxNotificationItem;
  }
}
