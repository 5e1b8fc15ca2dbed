import { html, nothing, type PropertyValues } from 'lit';
import { customElement, property, state } from 'lit/decorators.js';
import { styleMap } from 'lit/directives/style-map.js';
import { SlotContent } from '../../foundation/controllers';
import { KitElement } from '../../foundation/kit-element';
import '../../foundation/loader';
import { panelStyles, sharedStyles } from '../../foundation/shared-styles';
import '../../foundation/text/vx-text';
import { styles } from './vx-pane.styles';
import './vx-pane.tokens';

/** The least width of a pane of the size "resizable", in pixels. */
const minimum = 352;

const isLength = (size: string): boolean => /(px|rem|vw|%)$/.test(size);

/** The width in pixels that a CSS width has within the page's body. */
function widthInPage(width: string): number {
  const probe = document.createElement('div');
  probe.style.width = width;
  document.body.append(probe);
  const { offsetWidth } = probe;
  probe.remove();
  return offsetWidth;
}

/**
 * A side panel in the slot "left" or "right" of a page. An arrow at its edge opens and closes it, and its edge can be
 * dragged where it is resizable.
 *
 * @slot - The body, which scrolls.
 * @slot header - Takes the place of the title row.
 * @slot functions - Icons beside the title.
 * @slot footer - Buttons.
 * @slot condensed - What a condensed pane shows.
 */
@customElement('vx-pane')
export class VxPane extends KitElement {
  static override readonly styles = [sharedStyles, panelStyles, styles];
  protected static override readonly announced = ['label', 'size', 'arrowPosition', 'behavior'];

  private readonly slots = new SlotContent(this);

  @property({ reflect: true }) label?: string;
  /** What the arrow does to the open pane; without it there is no arrow. */
  @property({ reflect: true }) behavior?: 'condense' | 'collapse';
  /** "expanded", "condensed", "collapsed", "resizable" or a width in px, rem, vw or %. */
  @property({ reflect: true }) size = 'expanded';
  @property({ reflect: true, attribute: 'arrow-position' }) arrowPosition: 'top' | 'center' | 'bottom' = 'center';
  /** How far the edge can be dragged, as a width within the page. */
  @property({ reflect: true, attribute: 'max-resize-width' }) maxResizeWidth = '75%';
  /** The edge can be dragged, whatever the size. */
  @property({ type: Boolean, reflect: true }) resizable = false;

  @state() private isResize = false;
  /** The width that the last drag has left. */
  @state() private resizedWidth?: string;
  /** The last width given as size. */
  private fixSize?: string;
  private maxResizeLimit = 0;

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (!changed.has('size')) return;
    if (this.size === 'expanded') this.fixSize = undefined;
    if (!isLength(this.size)) return;
    // Percentages refer to the page, so turn them into a share of the window. In CSS they would refer to the pane's own
    // container.
    this.fixSize = this.size.endsWith('%') ? `${parseInt(this.size, 10)}vw` : this.size;
    if (this.resizable && this.resizedWidth) this.resizedWidth = this.fixSize;
  }

  private get canResize(): boolean {
    return this.resizable || this.size === 'resizable';
  }

  private get isOpen(): boolean {
    return this.size === 'expanded' || this.size === 'resizable' || isLength(this.size);
  }

  private get width(): string | undefined {
    if (!this.isOpen) return undefined;
    return (this.canResize ? this.resizedWidth : undefined) ?? (isLength(this.size) ? this.fixSize : undefined);
  }

  private get pointsLeft(): boolean {
    const { size, behavior } = this;
    if (this.slot === 'right') return size === 'collapsed' || (size === 'condensed' && behavior === 'condense');
    return size === 'expanded' || isLength(size) || (size === 'condensed' && behavior === 'collapse');
  }

  private handleArrow(): void {
    const { size, behavior } = this;
    if (size === 'expanded' || isLength(size)) {
      this.size = behavior === 'condense' ? 'condensed' : 'collapsed';
    } else if (size === 'collapsed' && behavior === 'condense') {
      this.size = 'condensed';
      this.behavior = 'collapse';
    } else if (size === 'condensed' && behavior === 'collapse') {
      this.size = 'collapsed';
      this.behavior = 'condense';
    } else {
      this.size = this.resizedWidth ?? this.fixSize ?? 'expanded';
    }
  }

  private handlePress(event: PointerEvent): void {
    (event.currentTarget as Element).setPointerCapture(event.pointerId);
    this.maxResizeLimit = widthInPage(this.maxResizeWidth);
    this.isResize = true;
  }

  private handleMove({ clientX }: PointerEvent): void {
    if (!this.isResize) return;
    const width = this.slot === 'left' ? clientX : document.body.clientWidth - clientX;
    const least = this.size === 'resizable' ? minimum : 0;
    this.resizedWidth = `${Math.min(Math.max(width, least), this.maxResizeLimit)}px`;
  }

  private handleRelease(): void {
    this.isResize = false;
  }

  /** Dragging the edge must not select text or drag a picture along. */
  private keepContent(event: Event): void {
    event.preventDefault();
  }

  protected override render(): unknown {
    const hasHeader = !this.slots.isEmpty('header');
    const isCondensed = this.size === 'condensed';
    const { width } = this;
    return html`<div
      class="wrapper"
      ?is-resize=${this.isResize}
      style=${styleMap(width ? { '--vx-pane-wrapper-width': width } : {})}
    >
      <div class="content ${this.isOpen ? 'shown' : ''}">
        <div class="header" ?hidden=${!hasHeader}><slot name="header"></slot></div>
        ${
          this.label && !hasHeader
            ? html`<div class="title">
                <vx-text size="super-header">${this.label}</vx-text>
                <slot name="functions"></slot>
              </div>`
            : nothing
        }
        <div class="body"><slot></slot></div>
        <div class="footer" ?hidden=${this.slots.isEmpty('footer')}><slot name="footer"></slot></div>
      </div>
      ${
        this.behavior === 'condense' || isCondensed
          ? html`<div class="condensed ${isCondensed ? 'shown' : ''}"><slot name="condensed"></slot></div>`
          : nothing
      }
      ${this.behavior ? this.renderArrow() : nothing} ${this.canResize ? this.renderHandle() : nothing}
    </div>`;
  }

  private renderArrow(): unknown {
    return html`<div class="arrow ${this.pointsLeft ? 'mirrored' : ''}" @click=${this.handleArrow}>
      <div>
        <vx-icon button icon="arrow-right-s" aria-label=${this.isOpen ? 'Close pane' : 'Open pane'}></vx-icon>
      </div>
    </div>`;
  }

  private renderHandle(): unknown {
    return html`<div
      class="handle"
      @pointerdown=${this.handlePress}
      @pointermove=${this.handleMove}
      @lostpointercapture=${this.handleRelease}
      @mousedown=${this.keepContent}
    ></div>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-pane': VxPane;
  }
}
