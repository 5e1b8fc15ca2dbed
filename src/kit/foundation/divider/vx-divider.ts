import { css, html, unsafeCSS } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { forcedColors } from '../forced-colors';
import { KitElement } from '../kit-element';
import './vx-divider.tokens';

const spacings = ['s', 'm', 'l', 'xl'].map(
  (size) => `
  :host([spacing='${size}']) div { margin: var(--vx-divider-horizontal-${size}); }
  :host([spacing='${size}'][vertical]) div { margin: var(--vx-divider-vertical-${size}); }`,
);

/** A thin line with space around it. */
@customElement('vx-divider')
export class VxDivider extends KitElement {
  static override readonly styles = css`
    :host {
      display: block;
      height: fit-content;
    }
    div {
      height: var(--vx-divider-thickness);
      background: rgba(var(--ui-1), var(--opacity-6));
    }
    :host([vertical]) {
      height: 100%;
    }
    :host([vertical]) div {
      width: var(--vx-divider-thickness);
      height: 100%;
    }
    ${unsafeCSS(spacings.join(''))}

    ${forcedColors({ filled: 'div' })}
  `;
  protected static override readonly announced = ['spacing', 'vertical'];

  @property({ reflect: true }) spacing: 's' | 'm' | 'l' | 'xl' | '' = 's';
  @property({ type: Boolean, reflect: true }) vertical = false;

  protected override render(): unknown {
    return html`<div></div>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-divider': VxDivider;
  }
}
