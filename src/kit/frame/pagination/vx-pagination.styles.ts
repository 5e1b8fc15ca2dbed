import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';

export const styles = css`
  :host {
    display: flex;
    justify-content: center;
    width: max-content;
    height: var(--vx-pagination-wrapper-height);
    margin: 0 auto;
    white-space: nowrap;
  }
  :host([hidden]) {
    display: none;
  }
  .list {
    display: flex;
    align-items: center;
    height: 100%;
  }
  .list > div {
    box-sizing: border-box;
    color: var(--text-secondary);
    font: var(--title-1);
    line-height: var(--vx-pagination-line-height);
    text-align: center;
    cursor: pointer;
    -webkit-user-select: none;
    user-select: none;
    transition:
      background-color var(--hover-transition-time),
      color var(--hover-transition-time);
  }

  .arrow {
    --vx-icon-size-m: var(--vx-pagination-wrapper-height);
    display: flex;
    align-items: center;
    justify-content: center;
    width: var(--vx-pagination-wrapper-height);
    height: var(--vx-pagination-wrapper-height);
  }
  .arrow:first-child {
    margin-right: var(--vx-pagination-prev-page-icon-right-margin);
  }
  .arrow:last-child {
    margin-left: var(--vx-pagination-next-page-icon-left-margin);
  }
  .arrow.disabled {
    cursor: default;
    pointer-events: none;
  }

  .vx-pagination-item {
    min-width: var(--vx-pagination-width);
    height: var(--vx-pagination-height);
    margin-right: var(--vx-pagination-li-right-margin);
    padding: var(--vx-pagination-page-number-padding);
    border-radius: var(--vx-pagination-border-radius);
    outline: none;
  }
  .vx-pagination-item[active] {
    background: rgba(var(--ui-1), var(--opacity-6));
    color: var(--text-primary);
  }
  .vx-pagination-item[click-disabled] {
    pointer-events: none;
  }
  :host(:not(.touch-device)) .vx-pagination-item:not([active]):hover {
    background: rgba(var(--ui-1), var(--opacity-7));
    color: var(--text-primary);
  }
  .vx-pagination-item:focus-visible {
    outline: var(--focus-outline);
  }

  ${forcedColors({ chosen: '.vx-pagination-item[active]' })}
`;
