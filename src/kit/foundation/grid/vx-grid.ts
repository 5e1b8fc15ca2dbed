import { html, type PropertyValues } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { KitElement } from '../kit-element';
import { styles } from './vx-grid.styles';

/**
 * Lays its children out on twelve columns. A child tells by attributes how many of them it spans: `columns`, `col-m` in
 * windows up to 1025 pixels and `col-s` up to 767; 0 hides it. `rows` spans rows.
 */
@customElement('vx-grid')
export class VxGrid extends KitElement {
  static override readonly styles = styles;

  @property({ reflect: true }) spacing: 's' | 'm' | 'l' = 'm';
  @property({ type: Boolean, reflect: true, attribute: 'fit-content' }) fitContent = false;
  /** Equal columns in place of the twelve. */
  @property({ type: Number, reflect: true }) columns?: number;
  @property({ type: Number, reflect: true }) rows?: number;

  protected override updated(changed: PropertyValues<this>): void {
    if (changed.has('rows') && this.rows) this.style.gridTemplateRows = `repeat(${this.rows}, 1fr)`;
    if (changed.has('columns') && this.columns) this.style.gridTemplateColumns = `repeat(${this.columns}, 1fr)`;
  }

  protected override render(): unknown {
    return html`<slot></slot>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-grid': VxGrid;
  }
}
