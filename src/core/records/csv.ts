/**
 * Spreadsheets take a value that begins like this for a formula. "+" and "-" also begin telephone numbers and negative ones,
 * which hold nothing but digits and what parts them.
 */
const formula = /^(?:[=@\t\r]|[+-](?![\d .()[\]-]*$))/;

/** A value of a CSV file, which neither breaks out of its cell nor runs as a formula. */
export function csvValue(value: unknown): string {
  const text = String(value ?? '');
  return `"${(formula.test(text) ? `'${text}` : text).replaceAll('"', '""')}"`;
}

/** A file that spreadsheets open as it is: with byte order mark, every value quoted. */
export function csvFile(lines: readonly (readonly unknown[])[]): string {
  return `\uFEFF${lines.map((line) => `${line.map(csvValue).join(',')}\r\n`).join('')}`;
}
