import { css } from 'lit';
import { forcedColors } from '../forced-colors';

export const styles = css`
  :host {
    display: flex;
    align-items: flex-start;
    box-sizing: border-box;
    width: 100%;
    padding-block: calc((var(--vx-checkbox-outer-height) - var(--vx-checkbox-label-line-height)) / 2);
    color: var(--text-primary);
    font: var(--body-1);
    line-height: var(--vx-checkbox-label-line-height);
    outline: none;
    cursor: pointer;
    -webkit-user-select: none;
    user-select: none;
    -webkit-tap-highlight-color: transparent;
  }
  :host(:not([label])),
  :host([label='']) {
    width: fit-content;
  }

  .focus-item {
    display: flex;
    flex: none;
    align-items: center;
    justify-content: center;
    box-sizing: border-box;
    width: var(--vx-checkbox-inner-width);
    height: var(--vx-checkbox-inner-height);
    margin: var(--vx-checkbox-margin-around-checkbox);
    border: var(--vx-checkbox-border-width) solid rgba(var(--ui-1), var(--opacity-4));
    border-radius: 0.125rem;
    color: var(--base-3);
    font: normal 400 var(--vx-checkbox-inner-width) / 1 vx-icons;
    transition:
      background-color var(--hover-transition-time),
      border-color var(--hover-transition-time);
  }
  .label {
    display: -webkit-box;
    max-width: calc(100% - var(--vx-checkbox-label-width));
    overflow: hidden;
    overflow-wrap: anywhere;
    -webkit-box-orient: vertical;
    -webkit-line-clamp: var(--vx-checkbox-label-lines, 2);
  }

  :host([active]) .focus-item {
    border-color: transparent;
    background: rgb(var(--ui-2)) border-box;
  }
  :host([active][neutral]) .focus-item {
    background-color: rgba(var(--ui-1), var(--opacity-3));
  }
  :host(:not([active], .touch-device):hover) .focus-item {
    border-color: rgba(var(--ui-1), var(--opacity-3));
  }
  :host([active]:not(.touch-device):hover) .focus-item {
    background-color: rgb(var(--ui-3));
  }
  :host([active][neutral]:not(.touch-device):hover) .focus-item {
    background-color: rgba(var(--ui-1), var(--opacity-2));
  }

  :host([disabled]) {
    color: var(--text-disabled);
    pointer-events: none;
  }
  :host([disabled]:not([active])) .focus-item {
    border-color: rgba(var(--ui-1), var(--opacity-5));
  }
  :host([disabled][active]) .focus-item {
    background-color: rgba(var(--ui-2), var(--opacity-5));
  }
  :host([disabled][active][neutral]) .focus-item {
    background-color: rgba(var(--ui-1), var(--opacity-5));
  }

  .item-focused {
    outline: var(--focus-outline);
    outline-offset: var(--vx-checkbox-outline-offset);
  }

  ${forcedColors({ chosen: ':host([active]:not([disabled])) .focus-item', muted: ':host([disabled]) .focus-item' })}
`;
