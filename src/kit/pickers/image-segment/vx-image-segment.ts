import { css, html, nothing } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { styleMap } from 'lit/directives/style-map.js';
import { KitElement } from '../../foundation/kit-element';
import './vx-image-segment.tokens';

const corners = ['top-left', 'top-right', 'bottom-left', 'bottom-right'];
const sides = ['left', 'right', 'top', 'bottom'];

/**
 * A dark frame around a picture, with room for texts and controls on it.
 *
 * @slot - The picture.
 * @slot top-left - Content of a corner; likewise "top-right", "bottom-left" and "bottom-right".
 * @slot left - Content along a side; likewise "right", "top" and "bottom".
 */
@customElement('vx-image-segment')
export class VxImageSegment extends KitElement {
  static override readonly styles = css`
    :host {
      position: relative;
      display: flex;
      align-items: center;
      justify-content: center;
      overflow: hidden;
      border-radius: 0.125rem;
      background: #000;
    }
    slot:not([name])::slotted(*) {
      width: 100%;
      height: 100%;
    }

    .outline {
      position: absolute;
      inset: 0.125rem;
      box-sizing: border-box;
      border: 0.0625rem solid transparent;
      border-radius: 0.125rem;
      opacity: var(--opacity-3);
      pointer-events: none;
      transition: all var(--transition-time);
    }
    :host([focus]) .outline {
      border-width: 0.125rem;
      opacity: var(--opacity-2);
    }
    :host([focus]:not([outline])) .outline {
      border-color: rgb(var(--ui-0));
    }

    .area {
      position: absolute;
      display: flex;
      flex-direction: column;
      pointer-events: none;
      transition: opacity var(--transition-time);
    }
    .area ::slotted(*) {
      pointer-events: auto;
    }
    :host([hide-overlay]) .area {
      opacity: 0;
    }
    :host([hide-overlay]) .area ::slotted(*) {
      pointer-events: none;
    }

    .corner {
      max-width: calc(50% - 0.75rem);
    }
    :is(.top, .top-left, .top-right) {
      top: var(--vx-image-segment-slot-top);
    }
    :is(.bottom, .bottom-left, .bottom-right) {
      bottom: var(--vx-image-segment-slot-bottom);
    }
    :is(.left, .top-left, .bottom-left) {
      left: var(--vx-image-segment-slot-left);
    }
    :is(.right, .top-right, .bottom-right) {
      right: var(--vx-image-segment-slot-right);
    }
    :is(.top-right, .bottom-right) {
      align-items: flex-end;
      text-align: right;
    }
    :is(.top-right, .bottom-right) ::slotted(*) {
      margin-left: var(--vx-image-segment-corner-right-ml);
    }

    .side {
      align-items: center;
      justify-content: center;
    }
    :is(.left, .right) {
      max-height: calc(100% - 1.5rem);
      height: calc(100% - 1.5rem);
    }
    :is(.left, .right) ::slotted(*) {
      margin: var(--vx-image-segment-left-right-margin);
    }
    :is(.top, .bottom) {
      flex-direction: row;
      width: calc(100% - 1.5rem);
    }
    :is(.top, .bottom) ::slotted(*) {
      margin: var(--vx-image-segment-top-bottom-margin);
    }
  `;
  /** `focus` marks the segment in focus. Declared here, because every element has a method of that name. */
  static override readonly properties = { focus: { type: Boolean, reflect: true } };

  /** The colour of the outline. */
  @property({ reflect: true }) color?: string;
  @property({ type: Boolean, reflect: true, attribute: 'hide-overlay' }) hideOverlay?: boolean;

  protected override render(): unknown {
    const area = (kind: string) => (name: string) =>
      html`<div class="area ${kind} ${name}"><slot name=${name}></slot></div>`;
    return html`<div class="outline" style=${this.color ? styleMap({ borderColor: this.color }) : nothing}></div>
      ${corners.map(area('corner'))}${sides.map(area('side'))}<slot></slot>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-image-segment': VxImageSegment;
  }
}
