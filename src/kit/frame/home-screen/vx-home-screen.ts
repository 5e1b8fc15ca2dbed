import { html, nothing } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { WindowResizeMixin } from '../../feedback/window-resize-mixin';
import '../../foundation/card/vx-card';
import { SlotContent } from '../../foundation/controllers';
import { KitElement } from '../../foundation/kit-element';
import '../../foundation/loader';
import { sharedStyles } from '../../foundation/shared-styles';
import './vx-home-card';
import { styles } from './vx-home-screen.styles';
import './vx-home-screen.tokens';

/**
 * A page of cards to start from, with further functions in a card that a button opens.
 *
 * @slot - The cards.
 * @slot functions - What the functions card holds. Without it there is no button.
 */
@customElement('vx-home-screen')
export class VxHomeScreen extends WindowResizeMixin(KitElement) {
  static override readonly styles = [sharedStyles, styles];
  protected static override readonly announced = ['mobile'];

  private readonly slots = new SlotContent(this);

  /** The functions card is open. */
  @property({ type: Boolean, reflect: true }) functions = false;
  /** One column. Follows each resize of the window. */
  @property({ type: Boolean, reflect: true }) mobile = false;

  protected override willUpdate(): void {
    if (this.slots.isEmpty('functions')) this.functions = false;
  }

  override handleResize(): void {
    this.mobile = document.documentElement.clientWidth < 767;
  }

  private toggleFunctions(): void {
    this.functions = !this.functions;
  }

  protected override render(): unknown {
    return html`<div class="cards"><slot></slot></div>
      ${
        this.slots.isEmpty('functions')
          ? nothing
          : html`<vx-icon
              class="functions-button"
              button
              icon="standby"
              aria-label="Functions"
              aria-expanded=${this.functions}
              @click=${this.toggleFunctions}
            ></vx-icon>`
      }
      <vx-card class="functions-card" ?active=${this.functions} @click=${this.toggleFunctions}>
        <div class="functions"><slot name="functions"></slot></div>
      </vx-card>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-home-screen': VxHomeScreen;
  }
}
