import { html, nothing, type PropertyValues } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { KitElement } from '../../foundation/kit-element';
import { coverStyles, PageCover } from '../page-cover';
import { styles } from './vx-spinner.styles';
import './vx-spinner.tokens';

/** A turning ring, with an optional text, that tells that something is under way: in its place or over the whole page. */
@customElement('vx-spinner')
export class VxSpinner extends KitElement {
  static override readonly styles = [coverStyles, styles];

  @property({ reflect: true }) label?: string;
  @property({ reflect: true }) size: 's' | 'm' = 'm';
  @property({ type: Boolean, reflect: true }) overlay = false;

  constructor() {
    super();
    new PageCover(this);
  }

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (changed.has('size') && this.size !== 's') this.size = 'm';
  }

  protected override render(): unknown {
    return html`<div class="ring"></div>
      ${this.label ? html`<div class="label">${this.label}</div>` : nothing}`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-spinner': VxSpinner;
  }
}
