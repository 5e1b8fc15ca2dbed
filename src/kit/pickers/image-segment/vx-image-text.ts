import { css, html } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { KitElement } from '../../foundation/kit-element';
import './vx-image-segment.tokens';

/**
 * A text that can be read on any picture.
 *
 * @slot - The text.
 */
@customElement('vx-image-text')
export class VxImageText extends KitElement {
  static override readonly styles = css`
    :host {
      display: block;
      width: 100%;
      color: var(--text-white);
      font: var(--body-1);
      line-height: var(--vx-image-segment-text-line-height);
      overflow-wrap: break-word;
      text-shadow:
        0.0625rem 0.0625rem 0.25rem #000,
        -0.0625rem -0.0625rem 0.25rem #000,
        0 0 0.25rem #000,
        0 0 0.125rem #000;
    }
    :host([alignment='left']) {
      text-align: left;
    }
    :host([alignment='right']) {
      text-align: right;
    }
  `;

  @property({ reflect: true }) alignment?: 'left' | 'right';

  protected override render(): unknown {
    return html`<slot></slot>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-image-text': VxImageText;
  }
}
