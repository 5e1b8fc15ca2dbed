/** Spreadsheets take a value that begins like this for a formula. */
const formula = /^[=@\t\r]/;

function quoted(value: string | number | boolean | null | undefined): string {
  const text = String(value ?? '');
  return `"${(formula.test(text) ? `'${text}` : text).replaceAll('"', '""')}"`;
}

export type CsvRow = readonly (string | number | boolean | null | undefined)[];

/** A download that spreadsheets open as it is: with byte order mark, every value quoted. */
export function csv(name: string, header: readonly string[], rows: readonly CsvRow[]): Response {
  const lines = [header, ...rows].map((row) => `${row.map(quoted).join(',')}\r\n`);
  return new Response(`\uFEFF${lines.join('')}`, {
    headers: { 'content-type': 'text/csv; charset=utf-8', 'content-disposition': `attachment; filename="${name}.csv"` },
  });
}
