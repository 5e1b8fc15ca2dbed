import { html, nothing, type PropertyValues } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { SlotContent } from '../../foundation/controllers';
import { hushParts } from '../../foundation/events';
import { KitElement } from '../../foundation/kit-element';
import { isPressOn, KeyCodes } from '../../foundation/keys';
import '../../foundation/loader';
import { PreventSpaceScrollMixin } from '../../foundation/mixins';
import { sharedStyles } from '../../foundation/shared-styles';
import '../../foundation/text/vx-text';
import { styles } from './vx-accordion.styles';
import './vx-accordion.tokens';

const controls = 'a[href], button, input, select, textarea, [tabindex], [button], vx-button, vx-checkbox, vx-toggle';

/** Whether an element answers Enter and Space by itself. */
function takesKeys(element: Element): boolean {
  return (
    element.localName.includes('-') ||
    element.matches('input, textarea, select, button, a, summary, [role], [contenteditable]')
  );
}

/**
 * A section whose header opens and closes it.
 *
 * @slot - The content.
 * @slot header - Takes the place of label, info and icon.
 * @slot footer - Buttons below the content.
 * @fires expanded-changed - The section was opened or closed, by the user or the page.
 */
@customElement('vx-accordion')
export class VxAccordion extends PreventSpaceScrollMixin(KitElement) {
  static override readonly styles = [sharedStyles, styles];
  protected static override readonly announced = ['label', 'info', 'flat', 'expanded', 'icon', 'disabled'];

  private readonly slots = new SlotContent(this);

  @property({ reflect: true }) label = 'Accordion Label';
  /** A second text at the end of the header. */
  @property({ reflect: true }) info?: string;
  @property({ reflect: true }) icon?: string;
  @property({ reflect: true, attribute: 'icon-color' }) iconColor?: string;
  /** "auto" lets the label take several lines. */
  @property({ reflect: true, attribute: 'label-rows' }) labelRows?: string;
  @property({ type: Boolean, reflect: true, useDefault: true }) expanded = false;
  /** Without the look of a card. */
  @property({ type: Boolean, reflect: true }) flat = false;
  /** Also closes the section. */
  @property({ type: Boolean, reflect: true }) disabled = false;
  /** The arrow stands before the label. */
  @property({ type: Boolean, reflect: true, attribute: 'arrow-invert' }) arrowInvert = false;

  constructor() {
    super();
    hushParts(this, VxAccordion.announced);
  }

  protected override updated(changed: PropertyValues<this>): void {
    if (changed.has('disabled') && this.disabled) this.expanded = false;
  }

  private handleExpand(): void {
    this.expanded = !this.expanded;
  }

  private handleHeaderWrapperKeyUp(event: KeyboardEvent): void {
    const origin = event.composedPath()[0] as HTMLElement;
    const isPress = isPressOn(origin, event, KeyCodes.SPACE, KeyCodes.ENTER);
    if (isPress && (origin === event.currentTarget || !takesKeys(origin))) origin.click();
  }

  protected override render(): unknown {
    const { disabled } = this;
    const hasOwnHeader = !this.slots.isEmpty('header');
    // If the header contains controls, only its arrow is a button: screen readers find no controls inside a button.
    const hasControls = hasOwnHeader && this.querySelector(`:scope > [slot="header"] :is(${controls})`) !== null;
    const arrow = html`<vx-icon
      class="accordion-expand"
      button
      icon="arrow-down-s"
      tabindex=${hasControls && !disabled ? 0 : -1}
      role=${hasControls ? 'button' : 'none'}
      aria-hidden=${hasControls ? nothing : 'true'}
      aria-expanded=${hasControls ? this.expanded : nothing}
      aria-label=${hasControls ? this.ownHeaderText : nothing}
      ?disabled=${disabled}
    ></vx-icon>`;
    return html`<div class="wrapper">
      <div
        class="header"
        role=${hasControls ? nothing : 'button'}
        aria-expanded=${hasControls ? nothing : this.expanded}
        aria-disabled=${disabled || nothing}
        tabindex=${disabled || hasControls ? -1 : 0}
        @click=${this.handleExpand}
        @keyup=${this.handleHeaderWrapperKeyUp}
      >
        ${this.arrowInvert ? arrow : nothing} ${hasOwnHeader ? nothing : this.renderLabel()}
        <div class="header-slot" ?hidden=${!hasOwnHeader}><slot name="header"></slot></div>
        ${this.arrowInvert ? nothing : arrow}
      </div>
      <div class="content">
        <slot></slot>
        <div class="footer" ?hidden=${this.slots.isEmpty('footer')}><slot name="footer"></slot></div>
      </div>
    </div>`;
  }

  private get ownHeaderText(): string {
    const texts = [...this.children].filter(({ slot }) => slot === 'header').map(({ textContent }) => textContent);
    return texts.join(' ').replace(/\s+/g, ' ').trim();
  }

  private renderLabel(): unknown {
    return html`${
        this.icon
          ? html`<vx-icon
              class="icon"
              icon=${this.icon}
              size="s"
              .color=${this.iconColor}
              ?disabled=${this.disabled}
            ></vx-icon>`
          : nothing
      }<vx-text class="label" size=${this.flat ? 'title-1' : 'header-2'}>${this.label}</vx-text>${
        this.info ? html`<vx-text class="info" size="body-1" color="secondary">${this.info}</vx-text>` : nothing
      }`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-accordion': VxAccordion;
  }
}
