import { css, html, unsafeCSS } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { KitElement } from '../../foundation/kit-element';

const gaps = { none: '0', xs: '.125rem', s: '.25rem', m: '.5rem', l: '1rem' } as const;

/**
 * Lines its content up with equal gaps, in rows that wrap or in a column.
 *
 * @slot - What is lined up.
 */
@customElement('vx-wrapper')
export class VxWrapper extends KitElement {
  static override readonly styles = [
    css`
      :host {
        display: flex;
        flex-flow: row wrap;
      }
      :host([direction='column']) {
        flex-direction: column;
      }
    `,
    ...Object.entries(gaps).map(([spacing, gap]) =>
      unsafeCSS(`:host([spacing='${spacing}']) { width: 100%; gap: ${gap}; }`),
    ),
  ];

  @property({ reflect: true }) direction: 'row' | 'column' = 'row';
  @property({ reflect: true }) spacing: keyof typeof gaps = 's';

  protected override render(): unknown {
    return html`<slot></slot>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-wrapper': VxWrapper;
  }
}
