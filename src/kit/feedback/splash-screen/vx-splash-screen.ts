import { html, nothing, type PropertyValues } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { styleMap } from 'lit/directives/style-map.js';
import '../../foundation/card/vx-card';
import { SlotContent } from '../../foundation/controllers';
import { dispatchChangedEvents } from '../../foundation/events';
import { KitElement } from '../../foundation/kit-element';
import { logo } from '../../foundation/logo';
import { sharedStyles } from '../../foundation/shared-styles';
import '../../foundation/text/vx-text';
import '../progress/vx-progress';
import { styles } from './vx-splash-screen.styles';
import './vx-splash-screen.tokens';

/**
 * The card that an application starts with: logo, name, and what the user does next.
 *
 * @slot - Stands below the name.
 * @slot footer - Buttons, right-aligned below the content.
 * @slot info - Small print at the bottom; takes the place of `info`.
 * @csspart splash-card - The card.
 * @csspart splash-content-wrapper - The column with everything but the image.
 * @csspart splash-info - The small print given by `info`.
 * @csspart splash-image - The image beside the column.
 */
@customElement('vx-splash-screen')
export class VxSplashScreen extends KitElement {
  static override readonly styles = [sharedStyles, styles];

  private readonly content = new SlotContent(this);

  @property({ reflect: true }) label = 'Product Name';
  /** A dialog in the middle instead of a whole page. */
  @property({ type: Boolean, reflect: true }) modal = false;
  @property({ reflect: true }) version?: string;
  /** Takes the place of the version. */
  @property({ reflect: true, attribute: 'sub-headline' }) subHeadline?: string;
  @property({ reflect: true }) info?: string;
  /** A background image as style sheets write it: "url(...)". */
  @property({ reflect: true }) image?: string;
  /** The address of an image. */
  @property({ reflect: true }) logo?: string;
  @property({ reflect: true, attribute: 'label-alignment' }) labelAlignment?: 'left';
  /** Percent; takes the place of all content. */
  @property({ type: Number, reflect: true }) progress?: number;
  /** Nothing stands in the slot "info". Set by the element itself. */
  @property({ type: Boolean, reflect: true, attribute: 'empty-info' }) emptyInfo = false;

  protected override willUpdate(changed: PropertyValues): void {
    this.emptyInfo = this.content.isEmpty('info');
    // Announce changes before the element is drawn and not after it, because pages then adapt parts of the drawing
    // themselves.
    dispatchChangedEvents(this, changed, [
      'label',
      'modal',
      'version',
      'subHeadline',
      'info',
      'image',
      'labelAlignment',
      'progress',
    ]);
  }

  protected override render(): unknown {
    const line = this.subHeadline || this.version;
    return html`<vx-card part="splash-card">
      <div class="row">
        <div class="content" part="splash-content-wrapper">
          <div class="logo">${this.logo ? html`<img src=${this.logo} alt="Logo" />` : logo}</div>
          <div class="data">
            ${
              this.label
                ? html`<vx-text class="label" size="super-header" role="heading" aria-level="1">${this.label}</vx-text>`
                : nothing
            }
            ${line ? html`<vx-text class="line" size="header-2">${line}</vx-text>` : nothing}
            <slot></slot>
            ${this.progress ? html`<vx-progress .value=${this.progress}></vx-progress>` : nothing}
            <div class="footer"><slot name="footer"></slot></div>
          </div>
          <div class="info">
            ${
              this.info && this.emptyInfo
                ? html`<vx-text part="splash-info" size="body-2" color="secondary">${this.info}</vx-text>`
                : html`<slot name="info"></slot>`
            }
          </div>
        </div>
        ${
          this.image
            ? html`<div class="image" part="splash-image" style=${styleMap({ backgroundImage: this.image })}></div>`
            : nothing
        }
      </div>
    </vx-card>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-splash-screen': VxSplashScreen;
  }
}
