import type { VxTable } from './vx-table';
import type { VxTableRow } from './vx-table-row';

/** Changes the selection for a clicked row, depending on the keys that were held during the click. */
export function selectByKeys(row: VxTableRow, table: VxTable, event: MouseEvent): void {
  if (event.ctrlKey || event.metaKey) row.active = !row.active;
  else if (event.shiftKey) selectRange(row, table);
  else {
    for (const other of table.rows) other.removeAttribute('active');
    row.active = true;
    table.selectedRows = [];
  }
}

/**
 * Selects all rows from the last selected one to this one. If this row is already selected, deselects the rows before
 * it instead.
 */
function selectRange(row: VxTableRow, table: VxTable): void {
  const rows = [...table.rows];
  const anchor = table.selectedRows.at(-1);
  const from = anchor ? rows.indexOf(anchor) : -1;
  const to = rows.indexOf(row);
  if (from < 0) {
    row.active = true;
    return;
  }
  const select = !row.active;
  const step = from < to ? 1 : -1;
  for (let at = from; at !== to; at += step) rows[at]!.active = select;
  row.active = from === to ? select : true;
}

/** Moves a row to the end of a table's list of selected rows, and out of the list in which it was. */
export function listSelected(row: VxTableRow, from: VxTable | null, to: VxTable | null): void {
  const place = from ? from.selectedRows.indexOf(row) : -1;
  if (place >= 0) from?.selectedRows.splice(place, 1);
  to?.selectedRows.push(row);
}
