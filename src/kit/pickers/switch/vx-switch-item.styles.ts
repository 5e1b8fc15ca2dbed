import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

export const styles = css`
  :host {
    display: flex;
    align-items: center;
    justify-content: center;
    box-sizing: content-box;
    min-width: var(--vx-switch-item-width);
    height: var(--vx-switch-item-label-height);
    padding: var(--vx-switch-item-padding);
    border-radius: var(--vx-switch-item-border-radius);
    outline: none;
    color: var(--text-secondary);
    font: var(--body-1);
    cursor: pointer;
    -webkit-user-select: none;
    user-select: none;
    -webkit-tap-highlight-color: transparent;
    transition:
      background-color var(--transition-time),
      color var(--hover-transition-time);
  }
  :host([condensed]) {
    height: var(--vx-switch-item-condensed-height);
    padding: var(--vx-switch-item-condensed-padding);
    border-radius: var(--vx-switch-item-condensed-border-radius);
  }
  span {
    overflow: hidden;
    line-height: var(--vx-switch-item-label-height);
    text-overflow: ellipsis;
    white-space: nowrap;
  }

  :host([icon]:not([label])),
  :host([icon][label='']) {
    height: auto;
    padding: 0;
  }
  vx-icon {
    width: var(--vx-switch-item-icon-width);
    height: var(--vx-switch-item-icon-height);
    margin: var(--vx-switch-item-icon-margin);
  }
  vx-icon:not([color]) {
    color: rgba(var(--ui-1), var(--opacity-3));
  }

  :host([active]),
  :host(:not(.touch-device):hover) {
    color: var(--text-primary);
  }
  :host([active]) {
    background: rgba(var(--ui-1), var(--opacity-6));
  }
  :host([active]) vx-icon:not([color]) {
    color: rgba(var(--ui-1), var(--opacity-2));
  }

  :host([disabled]) {
    color: var(--text-disabled);
    pointer-events: none;
  }
  :host([disabled][active]) {
    background: rgba(var(--ui-1), var(--opacity-7));
  }
  :host([disabled]) vx-icon:not([color]) {
    color: var(--text-disabled);
  }
  :host([disabled]) vx-icon[color] {
    opacity: var(--opacity-5);
  }

  :host([blue-outline]) {
    box-shadow: inset 0 0 0 0.125rem var(--focus-color);
  }

  ${forcedColors({
    framed: ':host([active][disabled])',
    chosen: ':host([active]:not([disabled]))',
    inner: ':host([active]) vx-icon',
    focused: ':host([blue-outline])',
    muted: ':host([disabled])',
  })}
`;
