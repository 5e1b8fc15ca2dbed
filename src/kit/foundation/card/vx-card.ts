import { html, nothing, type PropertyValues } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { classMap } from 'lit/directives/class-map.js';
import { styleMap } from 'lit/directives/style-map.js';
import { SlotContent } from '../controllers';
import { KitElement } from '../kit-element';
import { KeyboardFocusMixin } from '../mixins';
import { followAddress } from '../platform';
import { panelStyles, sharedStyles } from '../shared-styles';
import { styles } from './vx-card.styles';
import '../loader';
import './vx-card.tokens';

const statuses = ['error', 'warning', 'success'];

/**
 * A raised box with an image, a title row, a header, a scrolling content and a footer. With `href` it is a link.
 *
 * Slots: `functions` at the right end of the title row, `header`, the default one for the content, `footer`.
 */
@customElement('vx-card')
export class VxCard extends KeyboardFocusMixin(KitElement) {
  static override readonly styles = [sharedStyles, panelStyles, styles];
  protected static override readonly announced = ['label', 'image', 'icon', 'disabled', 'cardHeight'];

  private readonly slots = new SlotContent(this);

  @property({ reflect: true }) label?: string;
  @property({ reflect: true }) image?: string;
  /** Its presence fits the image into its box instead of filling it. */
  @property({ reflect: true, attribute: 'image-contain' }) imageContain?: string;
  @property({ reflect: true, attribute: 'image-icon' }) imageIcon?: string;
  @property({ reflect: true }) icon?: string;
  @property({ reflect: true, attribute: 'icon-color' }) iconColor?: string;
  /** Shows on the icon of a link card: a status or a text. */
  @property({ reflect: true }) badge?: string;
  @property({ reflect: true }) href?: string;
  @property({ type: Boolean, reflect: true }) disabled = false;
  /** "auto" lets a long label wrap. */
  @property({ reflect: true, attribute: 'label-rows' }) labelRows?: string;
  /** Deprecated: set the height by CSS instead. */
  @property({ reflect: true, attribute: 'card-height' }) cardHeight?: string;

  protected override firstUpdated(changed: PropertyValues): void {
    super.firstUpdated(changed);
    this.addEventListener('click', this.follow);
  }

  protected override updated(changed: PropertyValues<this>): void {
    super.updated(changed);
    if (this.isOpenLink) this.setAttribute('tabindex', '0');
    else this.removeAttribute('tabindex');
    if (this.href) {
      if (!this.hasAttribute('role')) this.setAttribute('role', 'link');
      this.setAttribute('aria-disabled', String(this.disabled));
    }
    if (changed.has('cardHeight')) {
      console.warn(
        'You are using a legacy property (cardHeight) of the "vx-card" component. For adjusting the height of the Card please use CSS styles instead.',
      );
    }
  }

  override handleKeyup(event: KeyboardEvent): void {
    if (this.isOpenLink) super.handleKeyup(event);
  }

  override _spaceKeyAction(): void {
    this.click();
  }

  override _enterKeyAction(): void {
    this.click();
  }

  private get isOpenLink(): boolean {
    return Boolean(this.href) && !this.disabled;
  }

  private follow(event: Event): void {
    if (this.href && !this.disabled) followAddress(event, this.href);
  }

  protected override render(): unknown {
    const isLink = this.href != null;
    const empty = {
      header: isLink || this.slots.isEmpty('header'),
      content: this.slots.isEmpty(),
      footer: this.slots.isEmpty('footer'),
    };
    const height = this.cardHeight ? { minHeight: this.cardHeight, maxHeight: this.cardHeight } : undefined;
    const classes = {
      card: true,
      link: isLink,
      'with-image': Boolean(this.image || this.imageIcon),
      'empty-content': empty.content,
    };
    return html`<div class=${classMap(classes)} style=${height ? styleMap(height) : nothing}>
      ${this.renderImage()}${this.label ? this.renderTitle(isLink, empty.content) : nothing}
      ${isLink ? nothing : html`<div class="header ${empty.header ? 'empty' : ''}"><slot name="header"></slot></div>`}
      <div
        class=${classMap({
          content: true,
          empty: empty.content,
          'empty-header': empty.header && !this.label,
          'empty-footer': empty.footer,
        })}
      >
        <slot></slot>
      </div>
      <div class="footer ${empty.footer ? 'empty' : ''}"><slot name="footer"></slot></div>
    </div>`;
  }

  private renderImage(): unknown {
    if (this.image) {
      const address = `url(${JSON.stringify(this.image)})`;
      return html`<div class="image" style=${styleMap({ backgroundImage: address })}></div>`;
    }
    if (!this.imageIcon) return nothing;
    return html`<div class="image"><vx-icon icon=${this.imageIcon} size="l"></vx-icon></div>`;
  }

  private renderTitle(isLink: boolean, isEmpty: boolean): unknown {
    const size = isLink && !this.image && !this.imageIcon && isEmpty ? 'l' : 's';
    return html`<div class="title">
      ${
        this.icon
          ? html`<div class="picture">
              <vx-icon
                icon=${this.icon}
                size=${size}
                .color=${this.iconColor}
                ?disabled=${isLink && this.disabled}
              ></vx-icon>
              ${isLink && this.badge != null ? this.renderBadge(this.badge) : nothing}
            </div>`
          : nothing
      }
      ${this.renderLabel(isLink)}
      ${this.href && isEmpty ? nothing : html`<div class="functions"><slot name="functions"></slot></div>`}
    </div>`;
  }

  /** The title is a heading, one level lower in a card within a card. A link has its title as its name. */
  private renderLabel(isLink: boolean): unknown {
    if (isLink) return html`<div class="label">${this.label}</div>`;
    const level = this.parentElement?.closest('vx-card') ? 3 : 2;
    return html`<div class="label" role="heading" aria-level=${level}>${this.label}</div>`;
  }

  private renderBadge(badge: string): unknown {
    return statuses.includes(badge)
      ? html`<vx-badge type=${badge}></vx-badge>`
      : html`<vx-badge label=${badge}></vx-badge>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-card': VxCard;
  }
}
