import { css } from 'lit';
import { forcedColors } from '../../foundation/forced-colors';
import { cellStyles } from './vx-table-cell.styles';

export const styles = [
  cellStyles,
  css`
    :host {
      display: block;
      outline: none;
    }
    /* Rows out of sight are neither styled nor laid out; until then they count as one line high. Not the selected one:
       Firefox and Safari could not scroll to it. */
    :host(:not([slot='header'], [active])) {
      content-visibility: auto;
      contain-intrinsic-height: auto calc(var(--vx-table-cell-line-height) + 1rem);
    }

    :host(:focus-visible) #wrapper {
      outline: var(--focus-outline);
      outline-offset: -0.125rem;
    }
    #wrapper {
      position: relative;
      display: flex;
      align-items: center;
      min-height: fit-content;
      border-bottom: var(--vx-table-row-div-border-bottom);
      transition:
        all var(--transition-time),
        background-color 0.1s;
    }
    :host([slot='header']) #wrapper {
      border-bottom: var(--vx-table-row-header-slot-div-border-bottom);
    }
    :host(:not([slot='header'], [readonly], .touch-device)) #wrapper:hover {
      background-color: rgba(var(--ui-1), var(--opacity-7));
    }
    :host([active]:not([slot='header'], [readonly])) #wrapper,
    :host([active]:not([slot='header'], [readonly])) #wrapper:hover {
      background-color: rgba(var(--ui-1), var(--opacity-6));
      box-shadow: inset 0.1875rem 0 0 rgb(var(--ui-2));
    }
    @media (width <= 47.9375rem) {
      #wrapper.wraps {
        flex-wrap: wrap;
      }
    }

    .frozen-left,
    .scrollable,
    .frozen-right {
      display: flex;
      align-items: center;
      align-self: stretch;
      box-sizing: border-box;
    }
    .frozen-left {
      border-right: 0.125rem solid rgba(var(--ui-1), var(--opacity-6));
    }
    .frozen-right {
      border-left: 0.125rem solid rgba(var(--ui-1), var(--opacity-6));
    }
    .scrollable {
      overflow: hidden;
    }
    #scrollableSlot::slotted(*) {
      flex-shrink: 0;
    }

    .arrow-icon {
      position: absolute;
      top: 0;
      z-index: 1;
      margin-top: 0.5rem;
      transition: transform var(--transition-time);
    }
    :host([condensed]) .arrow-icon {
      margin-top: 0.25rem;
    }
    :host([expanded]) .arrow-icon {
      transform: rotate(90deg);
    }
    .default-nested {
      left: calc(
        var(--vx-table-row-nested-expand-collapse-left) + var(--nesting-level) * var(--vx-table-row-arrow-inset)
      );
    }
    .multiselect-checkbox {
      left: calc(
        var(--vx-table-row-initial-icon-left) + var(--nesting-level) * var(--vx-table-row-multiselect-checkbox-left)
      );
    }
    .chapter-wrapper {
      display: flex;
      flex-direction: column;
    }
    :host(:not([expanded])) .chapter-wrapper {
      display: none;
    }

    ${forcedColors({ marked: ":host([active]:not([slot='header'], [readonly])) #wrapper" })}
  `,
];
