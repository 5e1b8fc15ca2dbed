import { css } from 'lit';

export const styles = css`
  :host {
    display: inline-flex;
    align-items: center;
    box-sizing: border-box;
    padding: var(--vx-table-head-wrapper-margin);
    outline: none;
    cursor: pointer;
    -webkit-user-select: none;
    user-select: none;
    -webkit-tap-highlight-color: transparent;
  }
  :host([unsortable]) {
    cursor: default;
  }

  .head-wrapper {
    display: flex;
    align-items: center;
    width: 100%;
    min-height: var(--vx-table-head-header-wrapper-height);
    color: var(--text-primary);
    font: var(--title-1);
  }
  :host([number]) .head-wrapper {
    justify-content: flex-end;
  }
  .head-wrapper-text {
    overflow: hidden;
    text-overflow: ellipsis;
  }
  :host([icon]) .head-wrapper-text,
  :host([checkbox]) .head-wrapper-text {
    overflow: visible;
  }

  .sort-icon {
    flex: none;
    margin: var(--vx-table-head-sort-icon-margin);
    color: rgba(var(--ui-1), var(--opacity-4));
    visibility: hidden;
  }
  /* An arrow that only the pointer brings out hangs over the gap between two columns and takes nothing from the text. */
  .sort-icon:not(.alwaysStay) {
    margin-right: -1.5rem;
  }
  :host([number]) .sort-icon:not(.alwaysStay) {
    margin: 0 0 0 -1.5rem;
  }
  .alwaysStay,
  .focus .sort-icon {
    visibility: inherit;
  }
  :host(:not(.touch-device):hover) .sort-icon {
    color: rgba(var(--ui-1), var(--opacity-3));
    visibility: inherit;
  }
  :host([icon]) .sort-icon,
  :host([checkbox]) .sort-icon {
    display: none;
  }
  .focus {
    outline: var(--focus-outline);
    outline-offset: 0.25rem;
  }

  :host([icon]),
  :host([checkbox]) {
    flex: 0 0 var(--vx-table-head-icon-min-width);
    min-width: var(--vx-table-head-icon-min-width) !important;
  }
  /* As narrow as the cells below. */
  @media (width <= 64.0625rem) {
    :host([icon]),
    :host([checkbox]) {
      flex-basis: var(--vx-table-cell-icon-cell-min-width);
      min-width: var(--vx-table-cell-icon-cell-min-width) !important;
    }
  }
  :host([checkbox]) {
    margin-top: var(--vx-table-head-checkbox-margin-top);
  }

  @media (width <= 64rem) {
    :host {
      padding: var(--vx-table-head-mobile-wrapper-margin);
    }
  }
  :host([condensed]) {
    padding: var(--vx-table-head-condensed-wrapper-margin);
  }
  :host([condensed]) .head-wrapper {
    min-height: var(--vx-table-head-condensed-wrapper-height);
  }

  :host(:first-child) {
    padding-left: var(--vx-table-head-edge);
  }

  /* Room for the checkbox that lies over it. */
  :host(.first-header-cell-checkbox) .head-wrapper {
    box-sizing: border-box;
    padding-left: var(--vx-table-head-padding-left);
  }
`;
