import { html } from 'lit';
import '../foundation/button/vx-button';

function openNext(event: Event): void {
  (event.currentTarget as Element).nextElementSibling?.toggleAttribute('visible', true);
}

/** A button that opens the element after it. */
export const opener = (label: string): unknown =>
  html`<vx-button label=${label} color="secondary" size="max-content" @click=${openNext}></vx-button>`;
