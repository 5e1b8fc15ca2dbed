import { html } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { SlotContent } from '../../foundation/controllers';
import { KitElement } from '../../foundation/kit-element';
import { sharedStyles } from '../../foundation/shared-styles';
import { BarContent } from '../bar-content';
import '../tabs/vx-tabs';
import { styles } from './vx-nav-bar.styles';
import './vx-nav-bar.tokens';

/**
 * The bar below the access bar, in the slot "nav" of a page, or the one at its bottom, in the slot "footer". Its tabs
 * look accordingly.
 *
 * @slot - The strip of tabs.
 * @slot functions - Icons and buttons at the right end.
 */
@customElement('vx-nav-bar')
export class VxNavBar extends KitElement {
  static override readonly styles = [sharedStyles, styles];

  private readonly slots = new SlotContent(this);

  @property({ reflect: true }) override role: string | null = null;
  @property({ type: Boolean, reflect: true }) condensed = false;

  constructor() {
    super();
    new BarContent(this, () => this.lookAfterContent());
  }

  protected override firstUpdated(): void {
    if (!this.hasAttribute('role')) this.role = 'button';
  }

  private lookAfterContent(): void {
    for (const strip of this.querySelectorAll('vx-tabs')) {
      strip._navContext = this.slot === 'nav';
      strip._footerContext = this.slot === 'footer';
      strip.condensed = this.condensed;
    }
  }

  protected override render(): unknown {
    return html`<div class="row">
      <div class="tabs"><slot></slot></div>
      <div class="functions" ?hidden=${this.slots.isEmpty('functions')}><slot name="functions"></slot></div>
    </div>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-nav-bar': VxNavBar;
  }
}
