import { html, nothing } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { dispatchCustomEvent } from '../../foundation/events';
import { KeyCodes, keyMatches } from '../../foundation/keys';
import { KitElement } from '../../foundation/kit-element';
import '../../foundation/loader';
import { reachedByKey } from '../../foundation/roving';
import { styles } from './vx-tag.styles';
import './vx-tag.tokens';

/**
 * A short label with a border, which can be chosen and removed. Of the tags beside one another that can be chosen, Tab
 * reaches one; the arrow keys go on from it, Enter and Space choose.
 *
 * @csspart wrapper - The box with border and background.
 * @csspart label - The text.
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
  /** Tab passes the remove icon by. The list around the tag leads there. */
  @property({ type: Boolean }) skipped = false;

  /** Focuses the part that Tab would reach first. */
  override focus(options?: FocusOptions): void {
    const stop = this.selectable ? this.button : this.renderRoot.querySelector<HTMLElement>('#clear');
    stop?.focus(options);
  }

  private get button(): HTMLElement | null {
    return this.renderRoot.querySelector<HTMLElement>('.tag-label');
  }

  /** The tags beside this one, itself included, that can be chosen. */
  private get group(): VxTag[] {
    const siblings = [...(this.parentElement?.children ?? [this])];
    return siblings.filter((tag): tag is VxTag => tag instanceof VxTag && tag.selectable && !tag.disabled);
  }

  /** Whether this is the tag of the group that Tab reaches. */
  private isStop = false;

  protected override firstUpdated(): void {
    if (this.selectable && !this.group.some(({ isStop }) => isStop)) this.takeStop();
  }

  private takeStop(): void {
    for (const tag of this.group) {
      tag.isStop = tag === this;
      tag.requestUpdate();
    }
  }

  private handleKeydown(event: KeyboardEvent): void {
    if (keyMatches(event, KeyCodes.ENTER) || keyMatches(event, KeyCodes.SPACE)) {
      event.preventDefault();
      if (!event.repeat) this.button?.click();
      return;
    }
    const next = reachedByKey(event, this as VxTag, this.group, () => true);
    if (!next) return;
    event.preventDefault();
    next.focus();
  }

  private onClickTag(event: Event): void {
    const isRemoval = (event.target as Element).id === 'clear';
    if (this.selectable && !this.disabled && !isRemoval) this.active = !this.active;
  }

  private onRemoveTag(): void {
    if (!this.disabled) dispatchCustomEvent(this, 'closed');
  }

  private renderLabel(): unknown {
    if (!this.selectable) return html`<span class="tag-label" part="label">${this.label}</span>`;
    return html`<span
      class="tag-label"
      part="label"
      role="button"
      tabindex=${this.disabled ? nothing : this.isStop ? 0 : -1}
      aria-pressed=${String(Boolean(this.active))}
      @focus=${this.takeStop}
      @keydown=${this.handleKeydown}
      >${this.label}</span
    >`;
  }

  protected override render(): unknown {
    return html`<div
      class="tag-wrapper"
      part="wrapper"
      ?disabled=${this.disabled}
      aria-disabled=${this.disabled ? 'true' : nothing}
      @click=${this.onClickTag}
    >
      ${this.renderLabel()}
      ${
        this.removable
          ? html`<vx-icon
              id="clear"
              button
              icon="cancel"
              size="xs"
              tabindex=${this.disabled || this.skipped ? '-1' : '0'}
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
