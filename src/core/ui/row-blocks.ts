export interface RowBlock<Row> {
  key: number;
  /** The place of its first row in the list. */
  start: number;
  rows: Row[];
}

/** New blocks have so many rows. Later they may shrink to half and grow to twice as many. */
const size = 10;

/**
 * Parts a long list into blocks, which the browser skips as a whole while they are out of sight: to watch over each row by
 * itself costs more than drawing it. Where rows come and go, the other blocks stay as they were.
 */
export function rowBlocks<Row>(
  rows: readonly Row[],
  id: (row: Row) => string,
  before: readonly RowBlock<Row>[] = [],
): RowBlock<Row>[] {
  const homes = new Map(before.flatMap((block) => block.rows.map((row) => [id(row), block.key])));
  const kept = new Set<number>();
  const blocks: RowBlock<Row>[] = [];
  let last: number | undefined;
  for (const [start, row] of rows.entries()) {
    const home = homes.get(id(row));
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
