import { css, html, nothing } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { forcedColors } from '../../foundation/forced-colors';
import '../../foundation/card/vx-card';
import { SlotContent } from '../../foundation/controllers';
import { KitElement } from '../../foundation/kit-element';
import '../../foundation/loader';
import { sharedStyles } from '../../foundation/shared-styles';
import '../../foundation/text/vx-text';

/**
 * A card that opens something: an icon with the numbers of notifications and errors, and a title.
 *
 * @slot - Stands below the title.
 */
@customElement('vx-home-card')
export class VxHomeCard extends KitElement {
  static override readonly styles = [
    sharedStyles,
    css`
      :host {
        display: block;
        width: 19rem;
        height: 16.5rem;
        margin: 0.5rem;
        cursor: pointer;
        transition: transform var(--transition-time);
      }
      @media (width > 47.9375rem) {
        :host(:not(.touch-device):hover) {
          transform: translateY(-0.25rem);
        }
      }
      vx-card {
        height: 100%;
      }
      .content {
        display: flex;
        flex: 1;
        flex-direction: column;
        align-items: center;
        justify-content: center;
        min-height: 0;
      }
      .icon {
        position: relative;
        display: flex;
      }
      vx-icon {
        --vx-icon-font-size-m: 4rem;
        color: var(--text-secondary);
      }
      .dot {
        position: absolute;
        right: 0;
        bottom: 0;
        box-sizing: border-box;
        min-width: 1rem;
        height: 1rem;
        padding: 0 0.25rem;
        border-radius: 0.5rem;
        background: rgb(var(--ui-0));
        box-shadow: 0 0 0 0.125rem var(--base-3);
        color: var(--text-white);
        font: var(--body-2);
        font-weight: 700;
        line-height: 1rem;
        text-align: center;
      }
      .errors {
        background: rgb(var(--functional-red));
      }
      vx-text {
        margin-top: 0.5rem;
        text-align: center;
      }
      .footer {
        flex: none;
        box-sizing: border-box;
        height: 4.5rem;
        padding-top: 1rem;
        border-top: 0.0625rem solid rgba(var(--ui-1), var(--opacity-6));
        overflow: auto;
      }

      ${forcedColors({ chosen: '.dot' })}
    `,
  ];

  private readonly slots = new SlotContent(this);

  @property({ reflect: true }) icon = 'patient';
  @property({ reflect: true }) label = 'Card Label';
  @property({ type: Number, reflect: true }) notifications?: number;
  @property({ type: Number, reflect: true }) errors?: number;

  protected override render(): unknown {
    return html`<vx-card>
      <div class="content">
        <div class="icon">
          ${this.icon ? html`<vx-icon icon=${this.icon}></vx-icon>` : nothing}
          ${this.notifications ? html`<div class="dot">${this.notifications}</div>` : nothing}
          ${this.errors ? html`<div class="dot errors">${this.errors}</div>` : nothing}
        </div>
        ${this.label ? html`<vx-text size="title-1">${this.label}</vx-text>` : nothing}
      </div>
      <div class="footer" ?hidden=${this.slots.isEmpty()}><slot></slot></div>
    </vx-card>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-home-card': VxHomeCard;
  }
}
