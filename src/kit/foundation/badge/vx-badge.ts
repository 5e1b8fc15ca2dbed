import { html, nothing, type PropertyValues } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { KitElement } from '../kit-element';
import { styles } from './vx-badge.styles';
import './vx-badge.tokens';

const types = ['error', 'warning', 'success'];

/**
 * A count, a short text, a status icon or a plain dot.
 */
@customElement('vx-badge')
export class VxBadge extends KitElement {
  static override readonly styles = styles;

  @property({ reflect: true }) label?: string;
  @property({ reflect: true }) type?: 'error' | 'warning' | 'success';
  @property({ type: Boolean, reflect: true }) disabled = false;
  @property({ type: Boolean, reflect: true, attribute: 'show-label' }) showLabel = false;

  /** Counts from 1000 on, and others too long to show, become "999+". */
  processLabel(): void {
    const label = this.label ?? '';
    if (/^\d+\+?$/.test(label) && (parseInt(label, 10) >= 1000 || label.length > 3)) this.label = '999+';
  }

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (changed.has('label')) this.processLabel();
  }

  protected override render(): unknown {
    const icon = types.includes(this.type ?? '')
      ? html`<vx-icon icon=${this.type ?? ''} size="xs"></vx-icon>`
      : nothing;
    if (this.showLabel) return [icon, this.label ? html`<span>${this.label}</span>` : nothing];
    return this.label || icon;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-badge': VxBadge;
  }
}
