import { css } from 'lit';

export const styles = css`
  .main-container {
    position: relative;
    height: var(--vx-scrollpicker-main-container-height);
  }
  .selector {
    position: absolute;
    top: var(--vx-scrollpicker-selector-top);
    box-sizing: border-box;
    width: 100%;
    height: var(--vx-scrollpicker-selector-height);
    border: solid rgba(var(--ui-1), var(--opacity-6));
    border-width: 0.0625rem 0;
    pointer-events: none;
  }
  .scrollers-container {
    display: flex;
    justify-content: center;
    height: 100%;
  }
  .scroll-container {
    height: 100%;
    overflow: hidden auto;
    overscroll-behavior: contain;
    outline: none;
    scroll-behavior: smooth;
    scroll-snap-type: y mandatory;
    scrollbar-width: none;
  }
  .scroll-container:focus-visible {
    outline: var(--focus-outline);
    outline-offset: -0.125rem;
  }
  .row {
    width: var(--vx-scrollpicker-data-cell-width);
    height: var(--vx-scrollpicker-data-cell-height);
    color: var(--text-secondary);
    font: var(--body-1);
    line-height: var(--vx-scrollpicker-data-cell-height);
    text-align: center;
    scroll-snap-align: start;
    -webkit-user-select: none;
    user-select: none;
  }
  .selected {
    color: var(--text-primary);
  }
  .no-click {
    width: 100%;
    pointer-events: none;
  }
`;
