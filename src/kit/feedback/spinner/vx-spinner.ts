import { html, nothing, type PropertyValues } from 'lit';
import { customElement, property, state } from 'lit/decorators.js';
import { KitElement } from '../../foundation/kit-element';
import { spokenStyles } from '../../foundation/shared-styles';
import { coverStyles, PageCover } from '../page-cover';
import { styles } from './vx-spinner.styles';
import './vx-spinner.tokens';

/** How long a wait may be until it is spoken: most are over before anybody has to hear of them. */
const patience = 400;

/** A turning ring, with an optional text, that tells that something is under way: in its place or over the whole page. */
@customElement('vx-spinner')
export class VxSpinner extends KitElement {
  static override readonly styles = [coverStyles, spokenStyles, styles];

  @property({ reflect: true }) label?: string;
  @property({ reflect: true }) size: 's' | 'm' = 'm';
  @property({ type: Boolean, reflect: true }) overlay = false;

  /** Screen readers speak what is added to a live place, not what it holds when it appears. */
  @state() private isSpoken = false;
  private timer = 0;

  constructor() {
    super();
    new PageCover(this);
  }

  override connectedCallback(): void {
    super.connectedCallback();
    // Over the page it takes the focus. With the role of a status, this word would be read out then, however short the wait.
    this.ariaLive ??= 'polite';
    this.timer = window.setTimeout(() => (this.isSpoken = true), patience);
  }

  override disconnectedCallback(): void {
    super.disconnectedCallback();
    clearTimeout(this.timer);
    this.isSpoken = false;
  }

  protected override willUpdate(changed: PropertyValues<this>): void {
    if (changed.has('size') && this.size !== 's') this.size = 'm';
  }

  protected override render(): unknown {
    return html`<div class="ring"></div>
      ${this.label ? html`<div class="label" aria-hidden=${!this.isSpoken}>${this.label}</div>` : nothing}
      ${this.label || !this.isSpoken ? nothing : html`<div class="spoken">Loading</div>`}`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-spinner': VxSpinner;
  }
}
