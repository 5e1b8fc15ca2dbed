import { css } from 'lit';
import { forcedColors } from '../forced-colors';

export const styles = css`
  :host {
    position: relative;
    display: block;
    min-width: 0;
    color: var(--text-primary);
    -webkit-tap-highlight-color: transparent;
  }

  #searchBox {
    display: block;
    box-sizing: border-box;
    width: 100%;
    height: var(--vx-search-height);
    margin: 0;
    padding: 0 0.5rem 0 var(--vx-search-text-inset);
    border: 0;
    border-bottom: 0.0625rem solid rgba(var(--ui-1), var(--opacity-4));
    border-radius: 0.125rem 0.125rem 0 0;
    outline: none;
    background: rgba(var(--ui-1), var(--opacity-7));
    color: inherit;
    font: var(--body-1);
    text-overflow: ellipsis;
    appearance: none;
    transition: background-color var(--hover-transition-time);
  }
  @media (pointer: coarse) {
    #searchBox {
      font-size: max(1rem, var(--font-size-body-1));
    }
  }
  #searchBox.filled {
    padding-right: var(--vx-search-text-inset);
  }
  #searchBox::placeholder {
    color: var(--text-secondary);
    opacity: 1;
  }
  :host(:not([disabled], .touch-device)) #searchBox:hover {
    background: rgba(var(--ui-1), var(--opacity-6));
  }
  #searchBox:focus {
    border-color: rgba(var(--ui-1), var(--opacity-2));
    box-shadow: 0 0.0625rem 0 rgba(var(--ui-1), var(--opacity-2));
  }
  #searchBox:disabled {
    border-color: rgba(var(--ui-1), var(--opacity-6));
    color: var(--text-disabled);
  }
  #searchBox:disabled::placeholder {
    color: inherit;
  }

  vx-icon {
    position: absolute;
    top: calc((var(--vx-search-height) - var(--vx-icon-size-s)) / 2);
    left: var(--vx-search-icon-margin);
  }
  #close {
    right: var(--vx-search-icon-margin);
    left: auto;
  }

  /* Above a keyboard the list itself gets shorter and scrolls: a finger cannot scroll the panel around it. */
  vx-overlay[shown] {
    display: flex;
    flex-direction: column;
  }
  .list,
  .empty {
    box-sizing: border-box;
    overflow: hidden auto;
    overscroll-behavior: contain;
    border-radius: 0.125rem;
    background: var(--base-4);
    box-shadow: var(--shadow-overlay);
  }
  .list {
    max-height: var(--vx-search-list-max-height);
  }
  .empty {
    display: flex;
    flex-direction: column;
    gap: 1rem;
    padding: 1rem;
  }
  .row {
    display: flex;
    flex-direction: column;
    justify-content: center;
    box-sizing: border-box;
    height: var(--vx-search-height);
    padding: 0 var(--vx-search-row-padding);
    cursor: pointer;
    content-visibility: auto;
  }
  .row > div {
    overflow: hidden;
    font: var(--body-1);
    line-height: var(--vx-text-body1-line-height);
    text-overflow: ellipsis;
    white-space: pre;
  }
  .row > .second {
    color: var(--text-secondary);
    font: var(--body-2);
    line-height: var(--vx-text-body2-line-height);
  }
  .row.marked,
  :host(:not(.touch-device)) .row:hover {
    background: rgba(var(--ui-1), var(--opacity-7));
  }
  .searchText {
    color: var(--text-primary);
    font: var(--title-1);
    line-height: inherit;
  }
  .second > .searchText {
    font: var(--title-2);
    line-height: inherit;
  }

  ${forcedColors({ framed: '.list, .empty', marked: '.marked' })}
`;
