import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

export const styles = css`
  :host {
    position: relative;
    z-index: 4;
    display: block;
    flex: none;
    box-sizing: border-box;
    width: 100%;
    height: var(--vx-access-bar-height);
    background: var(--base-0);
    box-shadow: var(--shadow-navigation);
    color: var(--text-primary);
  }
  :host([condensed]) {
    height: var(--vx-access-bar-condensed-height);
  }
  :host([mobile]) {
    height: var(--vx-access-bar-mobile-height);
  }

  .row {
    display: flex;
    align-items: center;
    box-sizing: border-box;
    height: 100%;
    padding: var(--vx-access-bar-padding);
  }
  :host([condensed]) .row {
    padding: var(--vx-access-bar-condensed-padding);
  }
  /* The title stands in the middle as long as the icons leave it there, and has all the room between them. */
  :host([mobile]) .row {
    display: grid;
    grid-template-columns: minmax(max-content, 1fr) minmax(0, auto) minmax(max-content, 1fr);
    padding: var(--vx-access-bar-mobile-wrapper-padding);
  }
  .row {
    padding-block: 0 !important;
  }

  .logo {
    flex: none;
    height: var(--vx-access-bar-logo-height);
    margin: 0 var(--vx-access-bar-logo-margin-right) 0 var(--vx-access-bar-logo-margin-left);
  }
  :host([condensed]:not([logo])) .logo {
    height: var(--vx-access-bar-condensed-logo-height);
  }
  :host([cursor-change]) .logo {
    cursor: pointer;
  }
  .logo > * {
    display: block;
    height: 100%;
  }

  .label {
    flex: none;
    max-width: 50%;
    margin-right: var(--vx-access-bar-label-margin-right);
    overflow: hidden;
    font: var(--header-1);
    line-height: var(--vx-access-bar-label-line-height);
    letter-spacing: 0.04em;
    text-overflow: ellipsis;
    white-space: nowrap;
  }
  /* Keep the name close to the logo. */
  .logo + .label {
    margin-left: calc(0.75rem - var(--vx-access-bar-logo-margin-right));
  }
  /* Two lines are as many as the bar can hold. */
  :host([mobile]) .label {
    display: -webkit-box;
    -webkit-box-orient: vertical;
    -webkit-line-clamp: 2;
    grid-column: 2;
    max-width: none;
    margin: 0;
    line-height: 1.25;
    text-align: center;
    text-wrap: balance;
    white-space: normal;
  }

  .tabs {
    display: flex;
    align-self: stretch;
    min-width: 0;
    overflow: clip;
  }
  :host([empty-info]) .tabs,
  :host(:not([empty-info])) .info {
    flex: 1;
  }
  /* With big letters the strip scrolls, where it would else go on below what stands beside it. */
  .tabs ::slotted(*) {
    min-width: 0;
  }
  /* The list of a collapsed strip hangs below the bar. */
  .tabs.collapsed {
    overflow: visible;
  }
  .info {
    min-width: 0;
  }
  .info ::slotted(*) {
    margin-left: 1rem;
  }
  ::slotted([slot='functions']) {
    flex: none;
    margin-left: var(--vx-access-bar-functions-slot-margin-left);
  }
  .user {
    display: flex;
    flex: none;
    align-items: center;
  }
  .user ::slotted(vx-user-identifier) {
    margin-left: var(--vx-access-bar-user-identifier-margin-left);
  }
  .window-controls {
    display: flex;
    flex: none;
    align-items: center;
    gap: 0.5rem;
    height: var(--vx-access-bar-window-controls-height);
    margin: var(--vx-access-bar-window-controls-margins);
  }
  :host([condensed]) .window-controls {
    margin-block: 0;
  }

  .left,
  .right {
    display: flex;
    align-items: center;
  }
  .left {
    margin-right: 0.5rem;
  }
  .right {
    grid-column: 3;
    justify-content: end;
    margin-left: 0.5rem;
  }
  .left ::slotted(:not(:nth-child(1 of [slot='left']))) {
    margin-left: var(--vx-access-bar-mobile-left-slot-margin-left);
  }
  .right ::slotted(:not(:nth-last-child(1 of [slot='right']))) {
    margin-right: var(--vx-access-bar-mobile-right-slot-margin-right);
  }

  ${forcedColors({ framed: ':host' })}
`;
