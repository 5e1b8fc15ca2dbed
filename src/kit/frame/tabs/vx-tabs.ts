import { html, nothing, type PropertyValues } from 'lit';
import { customElement, property, state } from 'lit/decorators.js';
import { KitElement } from '../../foundation/kit-element';
import '../../foundation/loader';
import { KeyboardFocusMixin, PreventSpaceScrollMixin } from '../../foundation/mixins';
import { isTouchDevice } from '../../foundation/platform';
import { sharedStyles } from '../../foundation/shared-styles';
import { VxTabItem } from './vx-tab-item';
import { styles } from './vx-tabs.styles';

/** How far an arrow moves the row, in pixels. */
const step = 100;

/**
 * A strip of tabs, of which a click makes one active. A row that is too long scrolls; a collapsed strip shows the active
 * tab alone and opens a list of all.
 *
 * @slot - The tabs.
 * @csspart row - What scrolls when the tabs are too many.
 * @csspart tabs - The tabs within it, as wide as they want to be.
 */
@customElement('vx-tabs')
export class VxTabs extends KeyboardFocusMixin(PreventSpaceScrollMixin(KitElement)) {
  static override readonly styles = [sharedStyles, styles];
  protected static override readonly announced = [
    'role',
    'collapsed',
    'active',
    'label',
    'icon',
    'info',
    'condensed',
    'fixed',
  ];

  @property({ reflect: true }) override role: string | null = null;
  @property({ type: Boolean, reflect: true }) collapsed = false;
  /** The list of a collapsed strip is open. */
  @property({ type: Boolean, reflect: true }) active = false;
  /** What a collapsed strip shows: `label`, `icon` and `info` of the tab that was chosen last. */
  @property({ reflect: true }) label?: string;
  @property({ reflect: true }) icon?: string;
  @property({ reflect: true }) info?: string;
  @property({ type: Boolean, reflect: true }) condensed = false;
  /** The access bar never collapses the strip. */
  @property({ type: Boolean, reflect: true }) fixed = false;
  /** The row is longer than the strip. Set by the strip itself. */
  @property({ type: Boolean, reflect: true }) scrollable = false;
  @property({ type: Boolean, reflect: true, attribute: 'no-arrows' }) noArrows = false;
  @property({ type: Boolean, reflect: true, attribute: 'no-scroll' }) noScroll = false;

  /** The bar that the strip stands in. Set by that bar. */
  @property({ type: Boolean, reflect: true, attribute: 'access-context' }) _accessContext = false;
  @property({ type: Boolean, reflect: true, attribute: 'nav-context' }) _navContext = false;
  @property({ type: Boolean, reflect: true, attribute: 'footer-context' }) _footerContext = false;

  @state() private isAtStart = true;
  @state() private isAtEnd = false;
  private shown?: Element;
  // Measure in the next frame: the strip then draws itself anew and changes its size again, which browsers report as an
  // error if it happens at once.
  private readonly sizes = new ResizeObserver(() => requestAnimationFrame(() => this.measure()));

  constructor() {
    super();
    this.addEventListener('clicked', this.handleChoice);
    this.addEventListener('active-changed', this.handleActive, true);
    this.addEventListener('focusout', this.handleFocusout);
  }

  override connectedCallback(): void {
    super.connectedCallback();
    if (!this.hasAttribute('role')) this.role = 'navigation';
    this.classList.toggle('no-hovermq', isTouchDevice());
    if (this.hasUpdated) this.watch();
  }

  override disconnectedCallback(): void {
    super.disconnectedCallback();
    this.sizes.disconnect();
  }

  protected override firstUpdated(changed: PropertyValues): void {
    super.firstUpdated(changed);
    if (this.condensed && !this.collapsed) this.tabIndex = 0;
  }

  protected override updated(changed: PropertyValues): void {
    super.updated(changed);
    if (changed.has('collapsed') && (this.collapsed || changed.get('collapsed'))) this.moveTabStop();
    const handedOn = ['collapsed', 'condensed', '_accessContext', '_footerContext'];
    if (handedOn.some((name) => changed.has(name))) for (const item of this.items) this.adopt(item);
    if (changed.has('collapsed') || changed.has('noScroll')) this.watch();
  }

  /** Gives a tab the looks of its strip. */
  adopt(item: VxTabItem): void {
    item.collapsed = this.collapsed;
    item.condensed = this.condensed;
    item._accessContext = this._accessContext;
    item._footerContext = this._footerContext;
  }

  /** Moves the row to the "left", or else to the right. */
  scrollTabs(direction: string): void {
    this.row?.scrollBy({ left: direction === 'left' ? -step : step });
  }

  override handleKeyup(event: KeyboardEvent): void {
    super.handleKeyup(event);
    const isList = this.collapsed && this.active && event.composedPath()[0] === this;
    if (!isList || (event.code !== 'ArrowDown' && event.code !== 'ArrowUp')) return;
    const item = this.items.filter(({ disabled }) => !disabled).at(event.code === 'ArrowDown' ? 0 : -1);
    item?.focus();
    item?.classList.add('item-focused');
  }

  override _spaceKeyAction(event: KeyboardEvent): void {
    if (event.composedPath()[0] === this) this.toggleList();
  }

  override _enterKeyAction(event: KeyboardEvent): void {
    if (event.composedPath()[0] === this) this.toggleList();
  }

  private get items(): VxTabItem[] {
    return [...this.querySelectorAll('vx-tab-item')];
  }

  private get row(): HTMLElement | null {
    return this.renderRoot.querySelector('.items-wrapper');
  }

  private toggleList(): void {
    this.active = !this.active;
  }

  /** Tab reaches a collapsed strip before everything else on the page. Otherwise it reaches the tabs themselves. */
  private moveTabStop(): void {
    if (this.collapsed) this.tabIndex = 1;
    else this.removeAttribute('tabindex');
  }

  private watch(): void {
    this.sizes.disconnect();
    const row = this.row?.firstElementChild;
    if (!row) return;
    // The row grows with its tabs, also when the strip keeps its size.
    this.sizes.observe(this);
    this.sizes.observe(row);
  }

  private measure(): void {
    const row = this.row?.firstElementChild;
    if (!row) return;
    this.scrollable = row.scrollWidth > this.clientWidth;
    this.reveal();
    this.handleScroll();
  }

  /** Scrolls the active tab into view. Moves only the row, and not the page. */
  private reveal(): void {
    const { row, shown } = this;
    if (!row || !shown) return;
    const [outer, inner] = [row, shown].map((element) => element.getBoundingClientRect());
    if (inner!.left < outer!.left) row.scrollBy({ left: inner!.left - outer!.left });
    else if (inner!.right > outer!.right) row.scrollBy({ left: inner!.right - outer!.right });
  }

  private handleScroll(): void {
    const { row } = this;
    if (!row) return;
    this.isAtStart = row.scrollLeft <= 0;
    this.isAtEnd = Math.ceil(row.scrollLeft + row.clientWidth) >= row.scrollWidth;
  }

  private handleChoice(event: Event): void {
    const item = event.target;
    if (!(item instanceof VxTabItem)) return;
    this.shown = item;
    this.label = item.label || item.name;
    this.icon = item.patient ? 'patient' : item.icon;
    this.info = item.patient ? item.info : undefined;
    for (const other of this.items) if (other !== item) other.active = false;
    // The list is about to close, and the chosen tab with it. Keep the focus on the strip.
    if (this.collapsed && item.matches(':focus')) this.focus();
    this.active = false;
  }

  /** The page can make a tab active too. */
  private handleActive({ target }: Event): void {
    if (target instanceof VxTabItem && target.active && target !== this.shown) this.show(target);
  }

  private handleSlotchange(): void {
    const { items } = this;
    items[0]?.moveTabStop();
    const active = items.find((item) => item.active);
    if (active) this.show(active);
  }

  private show(item: VxTabItem): void {
    this.shown = item;
    this.label = item.name ?? item.label;
    this.icon = item.patient ? 'patient' : item.icon;
    this.info = item.patient ? item.info : undefined;
    void this.updateComplete.then(() => this.reveal());
  }

  private handleFocusout({ relatedTarget }: FocusEvent): void {
    if (!(relatedTarget instanceof Node) || !this.contains(relatedTarget)) this.active = false;
  }

  protected override render(): unknown {
    const items = html`<slot @slotchange=${this.handleSlotchange}></slot>`;
    // Tabs need an element with the role "tablist" around them. The strip itself may already be one.
    const role = this.role === 'tablist' ? nothing : 'tablist';
    if (this.collapsed)
      return html`${this.renderField()}
        <div class="list" role=${role}>${items}</div>`;
    if (this.noScroll) return html`<div class="plain" role=${role}>${items}</div>`;
    return html`${this.renderArrow('left', this.isAtStart)}
      <div class="items-wrapper" part="row" @scroll=${this.handleScroll}>
        <div class="items-scroll-wrapper" part="tabs" role=${role}>${items}</div>
      </div>
      ${this.renderArrow('right', this.isAtEnd)}`;
  }

  private renderField(): unknown {
    return html`<div class="field" @click=${this.toggleList}>
      ${this.icon ? html`<vx-icon icon=${this.icon} size="s"></vx-icon>` : nothing}
      <div class="text">
        <div class="label">${this.label}</div>
        ${this.info ? html`<div class="info">${this.info}</div>` : nothing}
      </div>
      <vx-icon class="expand" icon="down-s" size="s"></vx-icon>
    </div>`;
  }

  /** For the pointer alone: the arrow keys bring every tab into view. */
  private renderArrow(direction: 'left' | 'right', isHidden: boolean): unknown {
    if (!this.scrollable) return nothing;
    return html`<vx-icon
      class="arrow ${isHidden ? 'hidden' : ''}"
      button
      icon="arrow-line-${direction}-s"
      size="s"
      tabindex="-1"
      aria-hidden="true"
      @click=${() => this.scrollTabs(direction)}
    ></vx-icon>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-tabs': VxTabs;
  }
}
