import { css, html } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { KitElement } from '../../foundation/kit-element';

/**
 * A translucent bar of controls. It runs along the side of the `vx-image-segment` that it is placed at.
 *
 * @slot - The controls.
 */
@customElement('vx-toolbar')
export class VxToolbar extends KitElement {
  static override readonly styles = css`
    :host {
      display: flex;
      border-radius: 0.125rem;
      background: rgba(var(--ui-6), var(--opacity-2));
    }
    :host([orientation='vertical']),
    :host([slot='left']),
    :host([slot='right']) {
      flex-direction: column;
    }
  `;

  @property({ reflect: true }) orientation?: 'horizontal' | 'vertical';
  @property({ type: Boolean, reflect: true, attribute: 'in-segment-theme' }) inSegmentTheme?: boolean;

  protected override render(): unknown {
    return html`<slot></slot>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-toolbar': VxToolbar;
  }
}
