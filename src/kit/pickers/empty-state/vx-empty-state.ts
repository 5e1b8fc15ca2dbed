import { css, html, nothing } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { SlotContent } from '../../foundation/controllers';
import { hushParts } from '../../foundation/events';
import { KitElement } from '../../foundation/kit-element';
import '../../foundation/loader';
import { sharedStyles } from '../../foundation/shared-styles';
import '../../foundation/text/vx-text';
import './vx-empty-state.tokens';

/**
 * What stands in an area that has nothing to show.
 *
 * @slot footer - The buttons that help.
 */
@customElement('vx-empty-state')
export class VxEmptyState extends KitElement {
  static override readonly styles = [
    sharedStyles,
    css`
      :host {
        display: flex;
        flex-direction: column;
        align-items: center;
        justify-content: center;
        box-sizing: border-box;
        width: 100%;
        height: 100%;
      }
      :host([drag-and-drop]) {
        outline: var(--vx-empty-state-thickness) dotted rgba(var(--ui-1), var(--opacity-5));
        outline-offset: calc(-1 * var(--vx-empty-state-thickness));
      }
      /* Pages lead the focus here when a list has lost its last entry. */
      :host(:focus-visible) {
        outline: var(--focus-outline);
        outline-offset: -0.125rem;
      }
      vx-icon {
        --vx-icon-size-m: var(--vx-empty-state-icon-size);
        --vx-icon-font-size-m: var(--vx-empty-state-icon-size);
        margin-bottom: var(--vx-empty-state-margin);
      }
      vx-icon:not([color]) {
        color: rgba(var(--ui-1), var(--opacity-5));
      }
      vx-text {
        width: var(--vx-empty-state-text-width);
        max-width: var(--vx-empty-state-text-max-width);
        text-align: center;
        text-wrap: balance;
      }
      .header {
        display: -webkit-box;
        margin-bottom: 0.5rem;
        overflow: hidden;
        -webkit-box-orient: vertical;
        -webkit-line-clamp: 2;
      }
      .footer {
        display: flex;
        justify-content: center;
        gap: var(--vx-empty-state-left-margin);
        margin-top: var(--vx-empty-state-margin);
      }
    `,
  ];
  protected static override readonly announced = ['label', 'icon', 'dragAndDrop', 'iconColor', 'header'];

  private readonly slots = new SlotContent(this);

  @property({ reflect: true }) label?: string;
  @property({ reflect: true }) icon?: string;
  @property({ reflect: true, attribute: 'icon-color' }) iconColor?: string;
  @property({ reflect: true }) header?: string;
  /** Files may be dropped here. */
  @property({ type: Boolean, reflect: true, attribute: 'drag-and-drop' }) dragAndDrop = false;

  constructor() {
    super();
    hushParts(this, VxEmptyState.announced);
  }

  protected override render(): unknown {
    return html`${this.icon ? html`<vx-icon icon=${this.icon} .color=${this.iconColor}></vx-icon>` : nothing}
      ${this.header ? html`<vx-text class="header" size="header-2">${this.header}</vx-text>` : nothing}
      <vx-text size="body-1">${this.label}</vx-text>
      <div class="footer" ?hidden=${this.slots.isEmpty('footer')}><slot name="footer"></slot></div>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-empty-state': VxEmptyState;
  }
}
