import { html, nothing } from 'lit';
import { customElement, property, state } from 'lit/decorators.js';
import { NarrowWindow, SlotContent } from '../../foundation/controllers';
import { dispatchCustomEvent } from '../../foundation/events';
import { KitElement } from '../../foundation/kit-element';
import '../../foundation/loader';
import { logo } from '../../foundation/logo';
import { KitBreakpoints } from '../../foundation/platform';
import { sharedStyles } from '../../foundation/shared-styles';
import { BarContent } from '../bar-content';
import { styles } from './vx-access-bar.styles';
import './vx-access-bar.tokens';

/** The names of the window controls in their events, and the icons that they show. */
const controls = { minimize: 'minimize', maximize: 'maximize', close: 'cancel' } as const;

type WindowControl = keyof typeof controls;

/**
 * The bar at the top of an application: logo, title, tabs, functions and the user. In narrow windows it shows the title
 * alone, between icons on both sides. Pages that put tabs or a user identifier into the bar have to import these
 * elements themselves.
 *
 * @slot tabs - The strip of tabs. Like info, functions and user not shown in narrow windows.
 * @slot info - Takes the room that the tabs leave.
 * @slot functions - Icons and buttons.
 * @slot user - The user identifier.
 * @slot left - Icons of the mobile bar.
 * @slot right - Icons of the mobile bar.
 * @fires logo-clicked
 * @fires minimize-pressed - Like the next two from the controls of a window without a frame.
 * @fires maximize-pressed
 * @fires close-pressed
 */
@customElement('vx-access-bar')
export class VxAccessBar extends KitElement {
  static override readonly styles = [sharedStyles, styles];
  protected static override readonly announced = ['label', 'mobile', 'condensed', 'embedded', 'native'];

  private readonly slots = new SlotContent(this);

  @property({ reflect: true }) label?: string;
  /**
   * The form for narrow windows. If it is set before the element is inserted into the page it stays, otherwise it
   * follows the window's width.
   */
  @property({ type: Boolean, reflect: true }) mobile = false;
  @property({ type: Boolean, reflect: true }) condensed = false;
  /** Without logo, inside another application. */
  @property({ type: Boolean, reflect: true }) embedded = false;
  /** With window controls, for a window that has none of its own. */
  @property({ type: Boolean, reflect: true }) native = false;
  /** The address of an image in place of the kit's own logo. */
  @property({ reflect: true }) logo?: string;
  /** The logo can be clicked. */
  @property({ type: Boolean, reflect: true, attribute: 'cursor-change' }) cursorChange = false;
  /** Nothing stands in the slot "info". Set by the element itself. */
  @property({ type: Boolean, reflect: true, attribute: 'empty-info' }) _emptyInfo = true;

  @state() private hasCollapsedTabs = false;
  private keepsMobile?: boolean;
  private isNarrow = false;

  constructor() {
    super();
    new NarrowWindow(this, KitBreakpoints.phone, (narrow) => {
      if (!this.keepsMobile) this.mobile = narrow;
    });
    new NarrowWindow(this, KitBreakpoints.tablet, (narrow) => {
      this.isNarrow = narrow;
      this.collapseTabs();
    });
    new BarContent(this, () => this.lookAfterContent());
  }

  override connectedCallback(): void {
    this.keepsMobile ??= this.mobile;
    super.connectedCallback();
  }

  protected override willUpdate(): void {
    this._emptyInfo = this.slots.isEmpty('info');
  }

  /** The icon of a window control; none while the bar has no such controls. */
  getWindowIconDirectly(name: string): HTMLElement | undefined {
    const icon = Object.hasOwn(controls, name) ? controls[name as WindowControl] : undefined;
    return this.renderRoot.querySelector<HTMLElement>(`.window-controls [icon="${icon}"]`) ?? undefined;
  }

  private lookAfterContent(): void {
    for (const strip of this.querySelectorAll('vx-tabs')) {
      strip._accessContext = true;
      strip.condensed = this.condensed;
    }
    for (const user of this.querySelectorAll('vx-user-identifier')) {
      user.setAttribute('access-context', '');
      user.condensed = this.condensed;
    }
    for (const icon of this.querySelectorAll('vx-icon')) if (!icon.disabled) icon.tabindex = '0';
    this.collapseTabs();
  }

  private collapseTabs(): void {
    const strip = this.querySelector('vx-tabs');
    if (!strip) return;
    strip.collapsed = this.isNarrow && !strip.fixed;
    strip.addEventListener('collapsed-changed', this.handleCollapsed);
    this.handleCollapsed();
  }

  private readonly handleCollapsed = (): void => {
    this.hasCollapsedTabs = Boolean(this.querySelector('vx-tabs')?.collapsed);
  };

  private handleLogo(): void {
    dispatchCustomEvent(this, 'logo-clicked');
  }

  protected override render(): unknown {
    return html`<div class="row">
      ${this.embedded || this.mobile ? nothing : this.renderLogo()}
      ${this.mobile ? html`<div class="left"><slot name="left"></slot></div>` : nothing}
      ${this.label ? html`<div class="label" role="heading" aria-level="1">${this.label}</div>` : nothing}
      ${this.mobile ? html`<div class="right"><slot name="right"></slot></div>` : this.renderWide()}
    </div>`;
  }

  private renderLogo(): unknown {
    return html`<div class="logo" @click=${this.handleLogo}>
      ${this.logo ? html`<img src=${this.logo} alt="Logo" />` : logo}
    </div>`;
  }

  private renderWide(): unknown {
    return html`<div class="tabs ${this.hasCollapsedTabs ? 'collapsed' : ''}"><slot name="tabs"></slot></div>
      <div class="info"><slot name="info"></slot></div>
      <slot name="functions"></slot>
      <div class="user"><slot name="user"></slot></div>
      ${this.native ? this.renderControls() : nothing}`;
  }

  private renderControls(): unknown {
    return html`<div class="window-controls">
      ${Object.entries(controls).map(
        ([name, icon]) =>
          html`<vx-icon
            button
            icon=${icon}
            size="s"
            aria-label=${name}
            @click=${() => dispatchCustomEvent(this, `${name}-pressed`)}
          ></vx-icon>`,
      )}
    </div>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-access-bar': VxAccessBar;
  }
}
