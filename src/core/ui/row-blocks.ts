export interface RowBlock<Row> {
  key: number;
  /** The index of its first row in the list. */
  start: number;
  rows: Row[];
}

/** The size of new blocks. Later a block may shrink to half of it or grow to twice as much. */
const size = 10;

/**
 * Splits a long list into blocks, so that the browser can skip whole blocks that are out of sight: checking each row
 * would cost more than drawing it. When rows come or go, all other blocks stay the same.
 */
export function rowBlocks<Row>(
  rows: readonly Row[],
  id: (row: Row) => string,
  before: readonly RowBlock<Row>[] = [],
): RowBlock<Row>[] {
  const keys = new Map(before.flatMap((block) => block.rows.map((row) => [id(row), block.key])));
  const homes = rows.map((row) => keys.get(id(row)));
  const kept = new Set<number>();
  const blocks: RowBlock<Row>[] = [];
  let last: number | undefined;
  for (const [start, row] of rows.entries()) {
    let home = homes[start];
    // Whatever comes between two rows of a block joins it. A new block would draw those below anew, and take their focus.
    if (last && home !== last && homes.slice(start + 1).find(Boolean) === last) home = last;
    const length = blocks.at(-1)?.rows.length ?? Infinity;
    const isParted = home === undefined ? length >= size : home !== last && length >= size / 2;
    if (isParted || length >= 2 * size) blocks.push({ key: 0, start, rows: [] });
    const block = blocks.at(-1)!;
    if (!block.key && home && !kept.has(home)) kept.add((block.key = home));
    block.rows.push(row);
    last = home;
  }
  let key = Math.max(0, ...before.map((block) => block.key));
  for (const block of blocks) block.key ||= ++key;
  return blocks;
}
