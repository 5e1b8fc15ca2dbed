import { html, nothing } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { dispatchCustomEvent } from '../../foundation/events';
import { KitElement } from '../../foundation/kit-element';
import { ActiveMixin, DisabledMixin, KeyboardFocusMixin, PreventSpaceScrollMixin } from '../../foundation/mixins';
import { fingerRoom } from '../../foundation/finger-room';
import { styles } from './vx-toggle.styles';
import './vx-toggle.tokens';

/**
 * Switches one thing on and off, by a click or by Space. Space makes no click: pages take what the user changed from
 * "active-changed".
 *
 * @fires pressed - The user asks to switch a toggle that its owner controls.
 */
@customElement('vx-toggle')
export class VxToggle extends PreventSpaceScrollMixin(ActiveMixin(DisabledMixin(KeyboardFocusMixin(KitElement)))) {
  static override readonly styles = [fingerRoom(), styles];
  protected static override readonly announced = ['label'];

  @property({ reflect: true }) label?: string;
  /** Only the owner switches it, once a service has agreed for instance. */
  @property({ type: Boolean, reflect: true, attribute: 'manual-controlled' }) manualControlled?: boolean;

  private readonly internals = this.attachInternals();

  constructor() {
    super();
    // The attribute `aria-checked` comes with the first change. Until then this tells screen readers that the toggle is
    // off.
    this.internals.ariaChecked = 'false';
  }

  override connectedCallback(): void {
    super.connectedCallback();
    if (!this.hasAttribute('role')) this.setAttribute('role', 'switch');
  }

  override attributeChangedCallback(name: string, old: string | null, value: string | null): void {
    super.attributeChangedCallback(name, old, value);
    if (name === 'active' && (old === null) !== (value === null)) {
      this.setAttribute('aria-checked', String(value !== null));
    }
  }

  override handleClick(): void {
    if (this.disabled) return;
    if (this.manualControlled) dispatchCustomEvent(this, 'pressed');
    else super.handleClick();
  }

  override _spaceKeyAction(): void {
    this.handleClick();
  }

  protected override render(): unknown {
    return html`<div class="track focus-item"></div>
      ${this.label ? html`<span class="label">${this.label}</span>` : nothing}`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-toggle': VxToggle;
  }
}
