import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

export const styles = css`
  :host {
    position: relative;
    z-index: 3;
    display: block;
    flex: none;
    width: 100%;
    overflow: auto;
    background: var(--base-2);
    box-shadow: var(--shadow-navigation);
    transition: all var(--transition-time);
  }
  .row {
    display: flex;
    box-sizing: border-box;
    height: var(--vx-nav-bar-nav-bar-wrapper-height);
    padding: var(--vx-nav-bar-nav-bar-wrapper-padding);
  }
  :host([condensed]) .row {
    height: var(--vx-nav-bar-condensed-nav-bar-wrapper-height);
  }
  .tabs {
    display: flex;
    flex: 1;
    align-items: center;
    min-width: 0;
    overflow: hidden;
  }
  :host([slot='footer']) .row {
    justify-content: center;
  }
  :host([slot='footer']) .tabs {
    flex: 0 1 auto;
  }
  .functions {
    display: flex;
    flex: none;
    align-items: center;
    gap: var(--vx-nav-bar-functions-wrapper-gap);
    padding: var(--vx-nav-bar-functions-wrapper-padding);
  }

  ${forcedColors({ framed: ':host' })}
`;
