import { css, html } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { KitElement } from '../kit-element';
import { VxRadioButton } from './vx-radio-button';

/** Lays radio buttons out and keeps only the clicked one chosen. */
@customElement('vx-radio-group')
export class VxRadioGroup extends KitElement {
  static override readonly styles = css`
    :host {
      display: flex;
      flex-direction: column;
      gap: var(--vx-radio-group-vertical-gap);
    }
    :host([horizontal]) {
      flex-flow: row wrap;
      gap: var(--vx-radio-group-horizontal-gap);
    }
    :host([horizontal]) ::slotted(vx-radio-button) {
      width: fit-content;
    }
  `;

  @property({ type: Boolean, reflect: true }) horizontal = false;

  override connectedCallback(): void {
    super.connectedCallback();
    if (!this.hasAttribute('role')) this.setAttribute('role', 'radiogroup');
  }

  protected override firstUpdated(): void {
    this.addEventListener('click', this.clearOthers);
  }

  private clearOthers({ target }: Event): void {
    if (!(target instanceof VxRadioButton) || target.disabled) return;
    for (const other of this.querySelectorAll<VxRadioButton>('[active]')) {
      if (other !== target) other.active = false;
    }
  }

  protected override render(): unknown {
    return html`<slot id="grouped"></slot>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-radio-group': VxRadioGroup;
  }
}
