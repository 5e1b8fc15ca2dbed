import { html, nothing, type PropertyValues } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { dispatchCustomEvent } from '../events';
import { pictogram } from '../icon/pictogram';
import { KitElement } from '../kit-element';
import { ActiveMixin, DisabledMixin, KeyboardFocusMixin, PreventSpaceScrollMixin } from '../mixins';
import { fingerRoom } from '../finger-room';
import { styles } from './vx-checkbox.styles';
import './vx-checkbox.tokens';

const tick = pictogram('checkmark', 'xs', true)[0]?.glyph;
const bar = pictogram('minus', 'xs', true)[0]?.glyph;

/**
 * A box with a tick and a label of up to two lines.
 *
 * Events: `checked` on every click, once `active` has changed. Choices by the Space key come as "active-changed" alone.
 */
@customElement('vx-checkbox')
export class VxCheckbox extends PreventSpaceScrollMixin(ActiveMixin(DisabledMixin(KeyboardFocusMixin(KitElement)))) {
  static override readonly styles = [fingerRoom(), styles];
  protected static override readonly announced = ['label', 'indeterminate'];

  @property({ reflect: true }) label?: string;
  /** Shows a bar in place of the tick. */
  @property({ type: Boolean, reflect: true }) indeterminate?: boolean;

  override connectedCallback(): void {
    super.connectedCallback();
    if (!this.hasAttribute('role')) this.setAttribute('role', 'checkbox');
  }

  protected override firstUpdated(changed: PropertyValues): void {
    super.firstUpdated(changed);
    this.addEventListener('click', this.tell);
  }

  protected override updated(changed: PropertyValues): void {
    super.updated(changed);
    const checked = this.active && this.indeterminate ? 'mixed' : String(Boolean(this.active));
    if (this.getAttribute('aria-checked') !== checked) this.setAttribute('aria-checked', checked);
  }

  override _spaceKeyAction(): void {
    this.handleClick();
  }

  private tell(): void {
    dispatchCustomEvent(this, 'checked');
  }

  protected override render(): unknown {
    const mark = this.indeterminate ? bar : tick;
    return html`<div class="focus-item" aria-hidden="true">${this.active ? mark : nothing}</div>
      ${this.label ? html`<div class="label">${this.label}</div>` : nothing}`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-checkbox': VxCheckbox;
  }
}
