import { html } from 'lit';

/** The kit's own logo, as high as the box that it is drawn in. */
export const logo = html`<svg viewBox="0 0 32 32" height="100%" role="img" aria-label="Orvanta">
  <path
    fill="var(--logo-2)"
    d="M27.53 13.30A12.75 12.75 0 1 1 18.70 4.47A6.25 6.25 0 0 0 16.70 9.65A7.25 7.25 0 1 0 22.35 15.30A6.25 6.25 0 0 0 27.53 13.30Z"
  />
  <circle fill="var(--logo-1)" cx="22.92" cy="9.08" r="4.25" />
</svg>`;
