import { css, html, type PropertyValues } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { forcedColors } from '../../foundation/forced-colors';
import { KitElement } from '../../foundation/kit-element';
import './vx-switch-item';
import './vx-switch.tokens';

/**
 * A row of segments of which one is chosen. The segments settle that among themselves.
 *
 * @slot - The `vx-switch-item` elements.
 */
@customElement('vx-switch')
export class VxSwitch extends KitElement {
  static override readonly styles = css`
    :host {
      display: inline-grid;
      grid-auto-columns: minmax(0, 1fr);
      grid-auto-flow: column;
      box-sizing: border-box;
      max-width: 100%;
      overflow: hidden;
      border-radius: var(--vx-switch-border-radius);
      background: rgba(var(--ui-1), var(--opacity-7));
      vertical-align: middle;
    }
    :host([condensed]) {
      border-radius: var(--vx-switch-condensed-border-radius);
    }
    :host([stretch]) {
      width: 100%;
    }

    ${forcedColors({ framed: ':host' })}
  `;
  protected static override readonly announced = ['stretch', 'disabled', 'condensed'];

  @property({ type: Boolean, reflect: true }) stretch = false;
  @property({ type: Boolean, reflect: true }) disabled?: boolean;
  @property({ type: Boolean, reflect: true }) condensed = false;

  constructor() {
    super();
    this.attachInternals().role = 'radiogroup';
  }

  protected override updated(changed: PropertyValues<this>): void {
    if (changed.has('disabled')) this.handleDisabledChange();
    if (changed.has('condensed')) this.handleCondensedChange();
  }

  private handleDisabledChange(): void {
    for (const child of this.children) (child as { disabled?: boolean }).disabled = this.disabled;
  }

  private handleCondensedChange(): void {
    const items = [...this.querySelectorAll('vx-switch-item')];
    if (!items.some((item) => item.getAttribute('icon'))) {
      for (const item of items) item.condensed = this.condensed;
    } else if (this.condensed) {
      console.warn(
        'Condensed style will not be applied to switch and condensed property will not be applied to switch-items , if any switch-item has icon',
      );
    }
  }

  protected override render(): unknown {
    return html`<slot></slot>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-switch': VxSwitch;
  }
}
