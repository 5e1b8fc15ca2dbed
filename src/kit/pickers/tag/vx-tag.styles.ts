import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

export const styles = css`
  :host {
    display: block;
    flex-shrink: 0;
    height: var(--vx-tag-container-height);
    overflow-y: clip;
    outline: none;
    cursor: pointer;
  }
  :host([condensed]) {
    height: var(--vx-tag-condensed-container-height);
  }

  .tag-wrapper {
    display: flex;
    align-items: center;
    justify-content: center;
    box-sizing: border-box;
    width: fit-content;
    max-width: 100%;
    height: 100%;
    padding: var(--vx-tag-padding);
    border: var(--vx-tag-wrapper-border) solid rgba(var(--ui-1), var(--opacity-5));
    border-radius: var(--vx-tag-border-radius);
    transition:
      all var(--transition-time),
      border-color var(--hover-transition-time);
  }
  .tag-label {
    flex: 1;
    min-width: 0;
    overflow: hidden;
    color: var(--text-primary);
    font: var(--body-1);
    line-height: var(--vx-tag-label-line-height);
    text-overflow: ellipsis;
    white-space: nowrap;
    -webkit-user-select: none;
    user-select: none;
    outline: none;
  }
  :host([condensed]) .tag-label {
    font: var(--body-2);
    line-height: var(--vx-tag-label-line-height);
  }
  vx-icon {
    padding: var(--vx-tag-icon-padding);
  }
  :host([condensed]) vx-icon {
    padding: var(--vx-tag-condensed-icon-padding);
  }

  :host([removable]) .tag-wrapper {
    justify-content: flex-end;
    padding-right: 0;
  }
  :host([selectable][active]) .tag-wrapper {
    background: rgba(var(--ui-1), var(--opacity-7));
  }
  :host([selectable]:not(.touch-device):hover) .tag-wrapper {
    border-color: rgba(var(--ui-1), var(--opacity-4));
  }

  .tag-wrapper:has(.tag-label:focus-visible) {
    outline: var(--focus-outline);
    outline-offset: -0.125rem;
  }

  /* Clicks go to what lies beneath, except on the icon. */
  :host(:not([selectable])) {
    pointer-events: none;
  }
  :host(:not([selectable])) vx-icon {
    pointer-events: auto;
  }

  :host([disabled]),
  :host([disabled]) vx-icon {
    pointer-events: none;
  }
  :host([disabled]) .tag-wrapper {
    border-color: rgba(var(--ui-1), var(--opacity-7));
  }
  :host([disabled]) .tag-label {
    color: rgba(var(--ui-1), var(--opacity-5));
  }
  :host([disabled]) vx-icon {
    opacity: var(--opacity-6);
  }

  ${forcedColors({
    chosen: ':host([selectable][active]) .tag-wrapper',
    inner: ':host([selectable][active]) :is(.tag-label, vx-icon)',
    muted: ':host([disabled]) :is(.tag-wrapper, .tag-label)',
  })}
`;
