import { html, nothing } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { dispatchCustomEvent } from '../../foundation/events';
import { KitElement } from '../../foundation/kit-element';
import '../../foundation/loader';
import { styles } from './vx-tag.styles';
import './vx-tag.tokens';

/**
 * A short label with a border, which can be chosen and removed.
 *
 * @csspart wrapper - The box with border and background.
 * @fires closed - The remove icon was pressed; the page takes the tag away.
 */
@customElement('vx-tag')
export class VxTag extends KitElement {
  static override readonly styles = styles;

  @property({ reflect: true }) label = 'Label';
  /** A click flips `active`. */
  @property({ type: Boolean, reflect: true }) selectable = false;
  @property({ type: Boolean, reflect: true }) removable = false;
  @property({ type: Boolean, reflect: true }) active?: boolean;
  @property({ type: Boolean, reflect: true }) disabled = false;
  @property({ type: Boolean, reflect: true }) condensed = false;

  private onClickTag(event: Event): void {
    const isRemoval = (event.target as Element).id === 'clear';
    if (this.selectable && !this.disabled && !isRemoval) this.active = !this.active;
  }

  private onRemoveTag(): void {
    if (!this.disabled) dispatchCustomEvent(this, 'closed');
  }

  protected override render(): unknown {
    return html`<div
      class="tag-wrapper"
      part="wrapper"
      ?disabled=${this.disabled}
      aria-disabled=${this.disabled ? 'true' : nothing}
      @click=${this.onClickTag}
    >
      <span class="tag-label">${this.label}</span>
      ${
        this.removable
          ? html`<vx-icon
              id="clear"
              button
              icon="cancel"
              size="xs"
              tabindex=${this.disabled ? '-1' : '0'}
              aria-label="Remove ${this.label}"
              @click=${this.onRemoveTag}
            ></vx-icon>`
          : nothing
      }
    </div>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-tag': VxTag;
  }
}
