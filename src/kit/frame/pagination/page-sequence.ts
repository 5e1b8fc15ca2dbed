/** The pages that are offered. At most seven entries; an ellipsis stands for what is left out. */
export function pageSequence(pages: number, current: number): (number | '...')[] {
  const run = (first: number, last: number): number[] =>
    Array.from({ length: last - first + 1 }, (_, index) => first + index);
  if (pages <= 7) return run(1, pages);
  if (current <= 4) return [...run(1, 5), '...', pages];
  if (current < pages - 3) return [1, '...', ...run(current - 1, current + 1), '...', pages];
  return [1, '...', ...run(pages - 4, pages)];
}
