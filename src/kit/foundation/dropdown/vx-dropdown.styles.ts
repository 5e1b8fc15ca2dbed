import { css } from 'lit';
import { forcedColors } from '../forced-colors';

export const styles = css`
  :host {
    position: relative;
    display: block;
    min-width: 0;
    outline: none;
    -webkit-tap-highlight-color: transparent;
  }
  :host(:is([readonly], [disabled])) {
    pointer-events: none;
  }

  vx-input-text {
    --vx-input-text-pointer-events: auto;
  }
  :host(:not([editable])) vx-input-text {
    --vx-input-text-input-cursor: pointer;
    cursor: pointer;
  }
  .leading {
    position: absolute;
    top: var(--vx-dropdown-icon-top);
    left: var(--vx-dropdown-icon-left);
    z-index: 1;
    pointer-events: none;
  }
  .leading + vx-input-text {
    --vx-input-text-inset: var(--vx-dropdown-icon-inset);
  }
  #dropdown-icon {
    transition: transform var(--transition-time);
  }
  :host([active]) #dropdown-icon {
    transform: rotate(180deg);
  }
  :host([readonly]) #dropdown-icon {
    display: none;
  }

  .anchor {
    position: absolute;
    inset: 0 0 auto;
    height: var(--vx-dropdown-overlay-height);
    pointer-events: none;
  }
  :host([condensed]) .anchor {
    height: var(--vx-dropdown-overlay-condensed-height);
  }
  .overlay {
    pointer-events: auto;
  }
  /* In a low window the list itself gets shorter and scrolls: a finger cannot scroll the panel around it. */
  .overlay[shown] {
    display: flex;
    flex-direction: column;
  }
  .list {
    box-sizing: border-box;
    max-height: var(--max-height, var(--vx-dropdown-overlay-max-height));
    overflow: hidden auto;
    overscroll-behavior: contain;
    border-radius: 0.125rem;
    background: var(--base-4);
    box-shadow: var(--shadow-overlay);
  }
  ::slotted(*) {
    box-sizing: border-box;
    padding-inline: var(--vx-dropdown-overlay-padding);
  }
  /* Of a long list the browser lays out only the options in sight, and some are not drawn yet. */
  ::slotted(vx-menu-item) {
    min-height: var(--vx-menu-item-item-height);
    content-visibility: auto;
    contain-intrinsic-height: auto var(--vx-dropdown-overlay-height);
  }
  ::slotted(:is(.hidden, [hidden])) {
    display: none !important;
  }

  ${forcedColors({ framed: '.list' })}
`;
