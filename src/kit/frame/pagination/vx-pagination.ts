import { html, nothing, type PropertyValues } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { dispatchCustomEvent } from '../../foundation/events';
import { KitElement } from '../../foundation/kit-element';
import { isPressOn, KeyCodes, keyMatches } from '../../foundation/keys';
import '../../foundation/loader';
import { pageSequence } from './page-sequence';
import { styles } from './vx-pagination.styles';
import './vx-pagination.tokens';

/**
 * Chooses one of several pages by number or step by step.
 *
 * @fires clicked-page-move - A number was chosen, be it the current one.
 * @fires previous-page-move
 * @fires next-page-move
 */
@customElement('vx-pagination')
export class VxPagination extends KitElement {
  static override readonly styles = styles;
  protected static override readonly announced = ['pages', 'currentPage'];

  @property({ type: Number, reflect: true }) pages?: number;
  @property({ type: Number, reflect: true, attribute: 'current-page' }) currentPage = 1;

  protected override willUpdate(changed: PropertyValues<this>): void {
    this.pages ||= 1;
    this.currentPage ||= 1;
    if (changed.has('pages')) this.hidden = this.pages <= 1;
  }

  private move(page: number, event: string): void {
    this.currentPage = page;
    dispatchCustomEvent(this, event);
  }

  private handleItem(event: Event): void {
    const page = Number((event.currentTarget as Element).textContent);
    if (page) this.move(page, 'clicked-page-move');
  }

  private async handleKeyup(event: KeyboardEvent): Promise<void> {
    const item = event.currentTarget as HTMLElement;
    if (isPressOn(item, event, KeyCodes.SPACE, KeyCodes.ENTER)) {
      item.click();
      await this.updateComplete;
      this.renderRoot.querySelector<HTMLElement>('[active]')?.focus();
      return;
    }
    const step = { ArrowLeft: -1, ArrowRight: 1 }[event.code];
    if (!step) return;
    const items = [...this.renderRoot.querySelectorAll<HTMLElement>('.vx-pagination-item:not([click-disabled])')];
    items[items.indexOf(item) + step]?.focus();
  }

  private handleKeydown(event: KeyboardEvent): void {
    if (keyMatches(event, KeyCodes.SPACE)) event.preventDefault();
  }

  protected override render(): unknown {
    const { currentPage, pages = 1 } = this;
    return html`<div class="list" role="group" aria-label="Pages">
      ${this.renderArrow('left', 'Previous', currentPage - 1, currentPage <= 1)}
      ${pageSequence(pages, currentPage).map((page) => this.renderItem(page))}
      ${this.renderArrow('right', 'Next', currentPage + 1, currentPage >= pages)}
    </div>`;
  }

  private renderArrow(direction: string, name: string, page: number, isDisabled: boolean): unknown {
    const move = (): void => {
      if (!isDisabled) this.move(page, `${name.toLowerCase()}-page-move`);
    };
    return html`<div class="arrow ${isDisabled ? 'disabled' : ''}" title="${name} Page" @click=${move}>
      <vx-icon button icon="arrow-line-${direction}-s" aria-label="${name} Page" ?disabled=${isDisabled}></vx-icon>
    </div>`;
  }

  private renderItem(page: number | '...'): unknown {
    const isCurrent = page === this.currentPage;
    return html`<div
      class="vx-pagination-item"
      role="button"
      tabindex=${isCurrent ? 0 : -1}
      aria-current=${isCurrent ? 'page' : nothing}
      ?active=${isCurrent}
      ?click-disabled=${page === '...'}
      @click=${this.handleItem}
      @keydown=${this.handleKeydown}
      @keyup=${this.handleKeyup}
      .textContent=${String(page)}
    ></div>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-pagination': VxPagination;
  }
}
