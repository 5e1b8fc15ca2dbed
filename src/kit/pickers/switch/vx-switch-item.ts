import { html, nothing, type PropertyValues } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { dispatchChangedEvents, hushParts } from '../../foundation/events';
import { KitElement } from '../../foundation/kit-element';
import { isPressOn, KeyCodes, keyMatches } from '../../foundation/keys';
import '../../foundation/loader';
import { DisabledMixin, PreventSpaceScrollMixin } from '../../foundation/mixins';
import { styles } from './vx-switch-item.styles';
import './vx-switch.tokens';

/**
 * One segment of a switch. A click, Space or Enter chooses it and gives up the one chosen before; the arrow keys move
 * the focus alone.
 */
@customElement('vx-switch-item')
export class VxSwitchItem extends PreventSpaceScrollMixin(DisabledMixin(KitElement)) {
  static override readonly styles = styles;
  private static readonly told = ['label', 'active', 'condensed', 'icon', 'value'];

  @property({ reflect: true }) label?: string;
  @property({ type: Boolean, reflect: true }) active = false;
  @property({ type: Boolean, reflect: true }) condensed?: boolean;
  /** Shows while there is no label. */
  @property({ reflect: true }) icon?: string;
  @property({ reflect: true, attribute: 'icon-color' }) iconColor?: string;
  /** For the page to read. The element itself does not use it. */
  @property({ reflect: true }) value?: string;

  private readonly internals = this.attachInternals();

  constructor() {
    super();
    this.internals.role = 'radio';
    hushParts(this, VxSwitchItem.told);
  }

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (changed.has('active')) {
      this.placeInTabOrder(changed);
      this.internals.ariaChecked = String(this.active);
      if (this.active) this.handleActiveChange();
    }
    // Announce changes before the update, so that the newly chosen segment is announced before the one that it
    // replaces.
    dispatchChangedEvents(this, changed, VxSwitchItem.told);
  }

  protected override firstUpdated(changed: PropertyValues): void {
    super.firstUpdated(changed);
    this.addEventListener('click', this.handleClick);
    this.addEventListener('focus', this.handleFocus);
    this.addEventListener('blur', this.handleBlur);
  }

  /** Tab reaches the chosen segment only. A disabled one keeps its place for later. */
  private placeInTabOrder(changed: PropertyValues<this>): void {
    const wasDisabled = changed.has('disabled') ? changed.get('disabled') : this.disabled;
    this.setAttribute(wasDisabled ? 'data-previous-tabindex' : 'tabindex', this.active ? '0' : '-1');
  }

  private handleActiveChange(): void {
    for (const sibling of this.parentElement?.children ?? []) {
      if (sibling !== this && sibling.hasAttribute('active')) (sibling as VxSwitchItem).active = false;
    }
  }

  private handleClick(): void {
    if (!this.disabled) this.active = true;
  }

  private handleFocus(): void {
    this.addEventListener('keyup', this.handleKeyup);
  }

  private handleBlur(): void {
    this.removeEventListener('keyup', this.handleKeyup);
    this.removeAttribute('blue-outline');
  }

  private handleKeyup(event: KeyboardEvent): void {
    const isArrow = keyMatches(event, KeyCodes.ARROW_LEFT) || keyMatches(event, KeyCodes.ARROW_RIGHT);
    if (isArrow || (keyMatches(event, KeyCodes.TAB) && !this.disabled)) this.setAttribute('blue-outline', '');
    if (isPressOn(this, event, KeyCodes.SPACE, KeyCodes.ENTER)) this.click();
    this.addEventListener('keydown', this.handleKeydown);
  }

  private handleKeydown(event: KeyboardEvent): void {
    const items = [...(this.parentElement?.querySelectorAll('vx-switch-item') ?? [])].filter((item) => !item.disabled);
    const place = items.indexOf(this);
    if (keyMatches(event, KeyCodes.ARROW_RIGHT))
      this.handleArrowInput(event, 'ArrowRight', items[place + 1] ?? items[0]);
    if (keyMatches(event, KeyCodes.ARROW_LEFT)) this.handleArrowInput(event, 'ArrowLeft', items.at(place - 1));
  }

  private handleArrowInput(event: KeyboardEvent, code: string, target?: HTMLElement): void {
    if (event.code && event.code !== code) return;
    event.preventDefault();
    target?.focus();
  }

  protected override render(): unknown {
    if (this.label) return html`<span>${this.label}</span>`;
    return this.icon ? html`<vx-icon icon=${this.icon} color=${this.iconColor ?? nothing}></vx-icon>` : nothing;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-switch-item': VxSwitchItem;
  }
}
