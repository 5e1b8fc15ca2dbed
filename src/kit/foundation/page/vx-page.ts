import { html, type PropertyValues } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { KitElement } from '../kit-element';
import { sharedStyles } from '../shared-styles';
import { PullToRefreshMixin } from './pull-to-refresh';
import { RootAttributes } from './root-attributes';
import { styles } from './vx-page.styles';
import './vx-page.tokens';

/**
 * The frame of a whole screen. It also writes the theme onto the document's root element.
 *
 * Slots: `access` for the application bar, `nav`, `left`, the default one for the body, `right`, `footer`.
 */
@customElement('vx-page')
export class VxPage extends PullToRefreshMixin(KitElement) {
  static override readonly styles = [sharedStyles, styles];
  protected static override readonly announced = ['theme', 'scrollable', 'flat', 'dicom', 'noPadding'];

  @property({ reflect: true }) theme = 'light';
  /** The body scrolls; else it clips what does not fit. */
  @property({ type: Boolean, reflect: true }) scrollable = false;
  @property({ type: Boolean, reflect: true }) flat = false;
  @property({ type: Boolean, reflect: true }) dicom = false;
  @property({ type: Boolean, reflect: true, attribute: 'no-padding' }) noPadding?: boolean;

  protected override willUpdate(changed: PropertyValues): void {
    super.willUpdate(changed);
    if (changed.has('theme')) {
      if (this.theme) RootAttributes.setHTMLAttribute('theme', this.theme);
      else RootAttributes.removeHTMLAttribute('theme');
    }
    if (changed.has('dicom')) {
      if (this.dicom) RootAttributes.setHTMLAttribute('dicom', '');
      else RootAttributes.removeHTMLAttribute('dicom');
    }
  }

  protected override render(): unknown {
    return html`
      <slot name="access"></slot>
      <slot name="nav"></slot>
      <div class="row">
        <slot name="left"></slot>
        <div class="main ${this.pulltorefresh ? 'spinner-parent-element' : ''}" @scroll=${this.pullToRefresh}>
          ${this.renderSpinner(html`<div class="body"><slot></slot></div>`)}
        </div>
        <slot name="right"></slot>
      </div>
      <slot name="footer"></slot>
    `;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-page': VxPage;
  }
}
