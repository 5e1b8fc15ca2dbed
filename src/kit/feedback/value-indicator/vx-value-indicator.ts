import { html, nothing } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { SlotContent } from '../../foundation/controllers';
import { KitElement } from '../../foundation/kit-element';
import '../../foundation/loader';
import '../../foundation/text/vx-text';
import { styles } from './vx-value-indicator.styles';
import './vx-value-indicator.tokens';

/**
 * One value in large type with its unit, and what it means below.
 *
 * @slot footer - Stands below the label.
 */
@customElement('vx-value-indicator')
export class VxValueIndicator extends KitElement {
  static override readonly styles = styles;

  private readonly slots = new SlotContent(this);

  @property({ reflect: true }) label?: string;
  @property({ reflect: true }) value?: string;
  @property({ reflect: true }) unit?: string;
  @property({ reflect: true }) icon?: string;
  @property({ reflect: true, attribute: 'icon-color' }) iconColor?: string;
  /** The icon after the unit. */
  @property({ reflect: true }) status?: string;
  @property({ reflect: true }) size: 'l' | 's' = 'l';

  protected override render(): unknown {
    return html`<div class="row">
        ${this.icon ? html`<vx-icon class="icon" icon=${this.icon} .color=${this.iconColor}></vx-icon>` : nothing}
        ${this.renderText('value', this.value)} ${this.renderText('unit', this.unit)}
        ${this.status ? html`<vx-icon class="status" icon=${this.status}></vx-icon>` : nothing}
      </div>
      ${this.renderText('label', this.label)}
      ${this.slots.isEmpty('footer') ? nothing : html`<div class="footer"><slot name="footer"></slot></div>`}`;
  }

  private renderText(name: string, text: string | undefined): unknown {
    return (text ?? '') === '' ? nothing : html`<vx-text class=${name}>${text}</vx-text>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-value-indicator': VxValueIndicator;
  }
}
