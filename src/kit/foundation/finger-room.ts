import { css, type CSSResult, unsafeCSS } from 'lit';

/**
 * Gives a small control more room for a finger than it shows: 44 pixels in height, and at its sides as much as keeps it
 * apart from a neighbour.
 */
export function fingerRoom(host = ':host'): CSSResult {
  return css`
    @media (pointer: coarse) {
      ${unsafeCSS(host)} {
        position: relative;
      }
      ${unsafeCSS(host)}::after {
        content: '';
        position: absolute;
        inset: min(0px, (100% - 2.75rem) / 2) -0.25rem;
      }
    }
  `;
}
