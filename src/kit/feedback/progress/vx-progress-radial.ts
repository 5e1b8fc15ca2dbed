import { html } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { KitElement } from '../../foundation/kit-element';
import { sharedStyles } from '../../foundation/shared-styles';
import { ProgressRole } from './progress-role';
import './vx-progress';
import type { ProgressSize } from './vx-progress';

/** A progress that is always a ring. `status`, `type` and `paused` are accepted but have no effect on a ring. */
@customElement('vx-progress-radial')
export class VxProgressRadial extends KitElement {
  static override readonly styles = sharedStyles;
  protected static override readonly announced = ['header', 'label', 'info', 'color', 'size', 'value'];

  @property({ reflect: true }) header?: string;
  @property({ reflect: true }) label?: string;
  @property({ reflect: true }) info?: string;
  @property({ reflect: true }) status?: string;
  @property({ reflect: true }) color?: string;
  @property({ reflect: true }) size: ProgressSize = 'm';
  @property({ type: Number, reflect: true }) value = 0;
  @property({ reflect: true }) type?: string;
  @property({ type: Boolean, reflect: true }) indeterminate = false;
  @property({ type: Boolean, reflect: true }) paused = false;
  @property({ type: Boolean, reflect: true }) overlay = false;

  constructor() {
    super();
    new ProgressRole(this);
  }

  protected override render(): unknown {
    return html`<vx-progress
      role="presentation"
      radial
      .header=${this.header}
      .label=${this.label}
      .info=${this.info}
      .color=${this.color}
      .size=${this.size}
      .value=${this.value}
      .indeterminate=${this.indeterminate}
      .overlay=${this.overlay}
    ></vx-progress>`;
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-progress-radial': VxProgressRadial;
  }
}
