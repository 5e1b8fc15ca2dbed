import { css } from 'lit';

/** An element that dims the whole page while it is `visible`, and otherwise takes no room. */
export const backdropStyles = css`
  :host {
    position: fixed;
    inset: 0 auto auto 0;
    box-sizing: border-box;
    width: 100%;
    max-width: none;
    height: 0;
    max-height: none;
    margin: 0;
    padding: 0;
    border: 0;
    outline: none;
    overflow: hidden;
    background: rgba(0, 0, 0, 0.4);
    color: var(--text-primary);
    opacity: 0;
    visibility: hidden;
    transition:
      opacity var(--transition-time) ease-in-out,
      height 0s var(--transition-time);
  }
  :host([visible]) {
    height: 100%;
    opacity: 1;
    visibility: visible;
    transition: opacity var(--transition-time) ease-in-out var(--transition-time);
  }
`;

/**
 * While something opens, the second press of a double click would reach what has come to lie under it. Until then this
 * lies over it, transparent, and always for the same time, however fast the rest moves.
 */
export const shieldStyles = css`
  .shield {
    position: absolute;
    inset: 0;
    z-index: 1;
    visibility: hidden;
  }
  :host([visible]) .shield {
    animation: shield 0.4s;
  }
  @keyframes shield {
    from,
    to {
      visibility: visible;
    }
  }
`;
