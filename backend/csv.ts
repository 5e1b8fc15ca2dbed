import { csvValue } from '../src/core/records/csv.ts';

type CsvRow = readonly (string | number | boolean | null | undefined)[];

/** A download that spreadsheets open as it is: with byte order mark, every value quoted. */
export function csv(name: string, header: readonly string[], rows: readonly CsvRow[]): Response {
  const lines = [header, ...rows].map((row) => `${row.map(csvValue).join(',')}\r\n`);
  return new Response(`\uFEFF${lines.join('')}`, {
    headers: { 'content-type': 'text/csv; charset=utf-8', 'content-disposition': `attachment; filename="${name}.csv"` },
  });
}
