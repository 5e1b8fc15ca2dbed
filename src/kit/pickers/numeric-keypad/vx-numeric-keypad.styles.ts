import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

export const styles = css`
  :host {
    position: fixed;
    z-index: 9999;
    top: 2.5rem;
    display: block;
    box-sizing: border-box;
    width: 13rem;
    height: 0;
    max-height: 0;
    overflow: hidden;
    border-radius: 0.125rem;
    background: var(--base-3);
    box-shadow: var(--shadow-raised);
    opacity: 0;
    visibility: hidden;
    transition: opacity var(--transition-time) var(--transition-time);
  }
  :host([condensed]) {
    top: 2rem;
  }
  :host([visible]) {
    display: table;
    height: auto;
    max-height: none;
    padding: var(--vx-numeric-keypad-container-padding);
    overflow: visible;
    opacity: 1;
    visibility: visible;
  }

  .functions-wrapper {
    display: flex;
    justify-content: space-between;
    margin-bottom: 1rem;
    padding-right: 0.5rem;
  }
  .functions-wrapper ::slotted(*) {
    margin: 0 0.5rem;
  }
  .functions-wrapper ::slotted(:nth-child(1 of [slot='functions'])) {
    margin-left: 1rem;
  }

  .keypad-main-frame {
    display: flex;
    flex-wrap: wrap;
    align-content: space-between;
    justify-content: space-between;
    width: var(--vx-numeric-keypad-width);
    height: var(--vx-numeric-keypad-height);
  }
  .circle-buttons {
    display: flex;
    align-items: center;
    justify-content: center;
    width: var(--vx-numeric-keypad-circle-button-width);
    height: var(--vx-numeric-keypad-circle-button-height);
    border-radius: 50%;
    outline: none;
    background: rgba(var(--ui-1), var(--opacity-6));
    color: var(--text-primary);
    font: var(--header-2);
    line-height: 1.5rem;
    cursor: pointer;
    -webkit-user-select: none;
    user-select: none;
    -webkit-touch-callout: none;
    transition:
      all var(--transition-time),
      background-color var(--hover-transition-time);
  }
  .circle-buttons:nth-child(3n + 1) {
    margin-right: var(--vx-numeric-keypad-button-margins);
  }
  .circle-buttons:nth-child(3n + 2) {
    margin: var(--vx-numeric-keypad-button-center-margin);
  }
  .circle-buttons:nth-child(3n) {
    margin-left: var(--vx-numeric-keypad-button-margins);
  }
  .circle-buttons:focus-visible {
    outline: var(--focus-outline);
    outline-offset: -0.125rem;
  }
  .erase-button {
    background: none;
  }
  :host(:not(.touch-device)) .circle-buttons:hover {
    background: rgba(var(--ui-1), var(--opacity-5));
  }
  .circle-buttons:active {
    background: rgba(var(--ui-1), var(--opacity-7));
  }

  :host([disabled]) .circle-buttons:not(.dont-disable) {
    background: rgba(var(--ui-1), var(--opacity-7));
    color: rgba(var(--ui-1), var(--opacity-5));
    pointer-events: none;
  }
  :host([decimals='0']) .decimals-point {
    opacity: 0;
    pointer-events: none;
  }

  .footer-wrapper {
    display: flex;
    justify-content: flex-end;
  }

  ${forcedColors({ framed: ':host([visible]), .circle-buttons' })}
`;
