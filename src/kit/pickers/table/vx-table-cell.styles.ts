import { css, unsafeCSS } from 'lit';

/** The widths of the 24 columns, by an attribute of the elements in a slot. */
function spans(slot: string, attribute: string): string {
  return Array.from({ length: 25 }, (_, span) => {
    const look = span ? `display: var(--cell-display, flex); width: ${(span * 100) / 24}%` : 'display: none';
    return `${slot}::slotted([${attribute}='${span}']) { ${look} }`;
  }).join('\n');
}

/**
 * How a row draws its cells. What indents a cell is a column inside it: padding would keep the cell from shrinking as
 * much as those above and below it, and all columns after it would shift.
 */
export const cellStyles = css`
  ::slotted(vx-table-cell) {
    display: var(--cell-display, flex);
    flex-direction: column;
    justify-content: center;
    box-sizing: border-box;
    min-width: 2.5rem;
    /* One line stands in the middle of its row; several read as one text. */
    min-height: calc(var(--vx-table-cell-line-height) + 1rem);
    padding: var(--vx-table-cell-wrapper-margin);
    color: var(--text-primary);
    font: var(--body-1);
    overflow-wrap: break-word;
    cursor: default;
  }
  @media (width <= 64.0625rem) {
    ::slotted(vx-table-cell) {
      padding: var(--vx-table-cell-mobile-wrapper-margin);
    }
  }
  ::slotted(vx-table-cell[condensed]) {
    min-height: calc(var(--vx-table-cell-line-height) + 0.5rem);
    padding: var(--vx-table-cell-condensed-wrapper-margin);
  }
  /* Align the first column with the text of the page. */
  ::slotted(vx-table-cell:first-child:not(.first-nested-cell, .nested-cell)) {
    padding-left: var(--vx-table-cell-edge);
  }
  ::slotted(vx-table-cell:only-child) {
    padding-right: var(--vx-table-cell-edge);
  }
  ::slotted(vx-table-cell[number]) {
    text-align: end;
    overflow-wrap: anywhere;
  }

  ${unsafeCSS(spans('', 'columns'))}
  @media (width <= 64.0625rem) {
    ${unsafeCSS(spans('#mainBody', 'col-m'))}
  }
  @media (width <= 47.9375rem) {
    ${unsafeCSS(spans('#mainBody', 'col-s'))}
  }

  ::slotted(vx-table-cell[icon]),
  ::slotted(vx-table-cell[checkbox]) {
    flex: 0 0 var(--vx-table-cell-icon-checkbox-cell-min-width);
    min-width: var(--vx-table-cell-icon-checkbox-cell-min-width) !important;
  }
  @media (width <= 64.0625rem) {
    ::slotted(vx-table-cell[icon]),
    ::slotted(vx-table-cell[checkbox]) {
      flex-basis: var(--vx-table-cell-icon-cell-min-width);
      min-width: var(--vx-table-cell-icon-cell-min-width) !important;
    }
  }
  ::slotted(vx-table-cell[checkbox]) {
    margin-top: var(--vx-table-cell-checkbox-margin-top);
  }

  ::slotted(:is(.checkbox, .first-nested-cell, .nested-cell)) {
    --cell-display: grid;
    grid-template-columns: var(--indent) minmax(0, 1fr);
    align-content: center;
    justify-content: normal;
  }
  ::slotted(:is(.checkbox, .first-nested-cell, .nested-cell))::before {
    content: '';
    grid-row: 1 / span 99;
  }
  /* In narrow windows words matter more than straight columns. */
  ::slotted(:is(.first-nested-cell, .nested-cell)) {
    min-width: calc(var(--indent) + 3.5rem);
  }
  ::slotted(.checkbox) {
    --indent: var(--vx-table-cell-padding-left);
  }
  ::slotted(.first-nested-cell) {
    --indent: var(--vx-table-cell-first-nested-padding);
  }
  ::slotted(.first-nested-cell.checkbox) {
    --indent: calc(var(--vx-table-cell-first-nested-padding) + 1.5rem);
  }
  ::slotted(.nested-cell) {
    --indent: calc(
      var(--vx-table-cell-first-nested-padding) + var(--nesting-level) * var(--vx-table-cell-nested-padding)
    );
  }
  ::slotted(.nested-cell.checkbox) {
    --indent: calc(
      var(--vx-table-cell-first-nested-padding-checkbox) + var(--nesting-level) * var(--vx-table-cell-inset)
    );
  }
  ::slotted(.checkbox-cell) {
    position: absolute;
    left: calc(var(--nesting-level) * var(--vx-table-cell-nested-padding-checkbox));
  }
  ::slotted(.non-nested-cell) {
    position: absolute;
    left: 0;
    min-width: 2.5rem;
  }
`;
