import type { VxTableRow } from './vx-table-row';

function isRow(element: Element | null | undefined): element is VxTableRow {
  return element?.localName === 'vx-table-row';
}

export function childRows(row: VxTableRow): VxTableRow[] {
  return [...row.children].filter(isRow);
}

/** How many rows lie around a row. */
export function nestingLevel(row: VxTableRow): number {
  let level = 0;
  for (let at = row.parentElement; isRow(at); at = at.parentElement) level++;
  return level;
}

export function beginsWithCheckbox(row: VxTableRow): boolean {
  const first = [...row.children].find(({ slot }) => !slot);
  return Boolean(first?.hasAttribute('checkbox'));
}

/** Makes a row with rows inside it a chapter, and indents its cells where chapters or checkboxes ask for it. */
export function nestRows(row: VxTableRow): void {
  const rows = row.slot === 'header' ? [] : childRows(row);
  if (rows.length) {
    row.chapter = true;
    for (const child of rows) child.slot = 'chapterSlot';
    if (!isRow(row.parentElement)) {
      for (const sibling of row.parentElement?.children ?? []) sibling.classList.add('chapter-sibling');
    }
  }
  const withCheckbox = beginsWithCheckbox(row);
  if (row.chapter || withCheckbox || row.slot === 'chapterSlot' || row.classList.contains('chapter-sibling')) {
    placeCells(row, withCheckbox);
  }
}

function placeCells(row: VxTableRow, withCheckbox: boolean): void {
  const level = nestingLevel(row);
  row.style.setProperty('--nesting-level', String(level));
  const first = row.querySelector('vx-table-cell:not([checkbox])');
  const checkbox = row.querySelector('vx-table-cell[checkbox]');
  if (first) {
    if (level === 0 && !withCheckbox) {
      first.classList.add('first-nested-cell');
    } else if (row.closest('vx-table')?.querySelector('vx-table-row')?.closest('.chapter-sibling')) {
      row.classList.add('nested');
      first.classList.add('nested-cell');
    } else {
      checkbox?.classList.add('non-nested-cell');
    }
    if (checkbox) {
      first.classList.add('checkbox');
      checkbox.classList.add('checkbox-cell');
    }
  }
  const head = row.slot === 'header' && row.querySelector('vx-table-head:not([checkbox])');
  if (head) {
    const box = row.querySelector<HTMLElement>('vx-table-head[checkbox]');
    if (box) box.style.position = 'absolute';
    head.classList.add(withCheckbox ? 'first-header-cell-checkbox' : 'first-header-cell');
  }
}
