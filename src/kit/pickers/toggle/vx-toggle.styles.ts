import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

export const styles = css`
  :host {
    display: flex;
    align-items: center;
    width: 100%;
    outline: none;
    color: var(--text-primary);
    font: var(--body-1);
    line-height: var(--vx-toggle-line-height);
    cursor: pointer;
    -webkit-user-select: none;
    user-select: none;
    -webkit-tap-highlight-color: transparent;
  }
  :host(:not([label])),
  :host([label='']) {
    width: fit-content;
  }

  .track {
    position: relative;
    flex: none;
    box-sizing: border-box;
    min-width: var(--vx-toggle-width);
    height: var(--vx-toggle-height);
    margin: var(--vx-toggle-margin);
    border: var(--vx-toggle-border-width) solid rgba(var(--ui-1), var(--opacity-4));
    border-radius: var(--vx-toggle-border-radius);
    background-clip: border-box;
    background-origin: border-box;
    transition:
      background-color var(--hover-transition-time),
      border-color var(--hover-transition-time);
  }
  :host(:not([label])) .track,
  :host([label='']) .track {
    margin-right: 0;
  }
  .track::before {
    content: '';
    position: absolute;
    top: var(--vx-toggle-circle-top);
    left: var(--vx-toggle-circle-left);
    width: var(--vx-toggle-circle-dimension);
    height: var(--vx-toggle-circle-dimension);
    border-radius: 50%;
    background: rgba(var(--ui-1), var(--opacity-3));
    transition:
      left var(--transition-time),
      background-color var(--hover-transition-time);
  }
  .track.item-focused {
    outline: var(--focus-outline);
    outline-offset: 0.0625rem;
  }
  .label {
    box-sizing: border-box;
    width: calc(100% - var(--vx-toggle-width));
    padding: var(--vx-toggle-label-padding);
    overflow: hidden;
    line-height: var(--vx-toggle-label-line-height);
    text-overflow: ellipsis;
    white-space: nowrap;
  }

  :host([active]) .track {
    border-color: transparent;
    background-color: rgba(var(--ui-2), var(--opacity-1));
  }
  :host([active]) .track::before {
    left: var(--vx-toggle-active-left);
    background: #fff;
  }
  :host([active][neutral]) .track {
    background-color: rgba(var(--ui-1), var(--opacity-4));
  }

  :host(:not([active], .touch-device):hover) .track {
    border-color: rgba(var(--ui-1), var(--opacity-3));
  }
  :host(:not([active], .touch-device):hover) .track::before {
    background: rgba(var(--ui-1), var(--opacity-2));
  }
  :host([active]:not(.touch-device):hover) .track {
    background-color: rgba(var(--ui-3), var(--opacity-1));
  }
  :host([active][neutral]:not(.touch-device):hover) .track {
    background-color: rgba(var(--ui-1), var(--opacity-3));
  }

  /* Its new state is being saved. */
  :host([aria-busy='true']) .track {
    opacity: var(--opacity-4);
  }

  :host([disabled]) {
    color: var(--text-disabled);
    cursor: default;
    pointer-events: none;
  }
  :host([disabled]:not([active])) .track {
    border-color: rgba(var(--ui-1), var(--opacity-7));
  }
  :host([disabled]:not([active])) .track::before {
    background: rgba(var(--ui-1), var(--opacity-5));
  }
  :host([disabled][active]) .track {
    background-color: rgba(var(--ui-2), 0.2);
  }
  :host([disabled][active][neutral]) .track {
    background-color: rgba(var(--ui-1), 0.2);
  }

  ${forcedColors({
    chosen: ':host([active]:not([disabled])) .track',
    filled: '.track::before',
    muted: ':host([disabled]) .track',
  })}
  @media (forced-colors: active) {
    :host([active]) .track::before {
      background: SelectedItemText !important;
    }
    :host([disabled]) .track::before {
      background: GrayText !important;
    }
  }
`;
