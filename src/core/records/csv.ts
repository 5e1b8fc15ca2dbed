/**
 * Spreadsheets run a value that begins like this as a formula. "+" and "-" may also begin a telephone number or a
 * negative number: these hold only digits and separators.
 */
const formula = /^(?:[=@\t\r]|[+-](?![\d .()[\]-]*$))/;

/** Writes one value of a CSV file. It can neither break out of its cell nor run as a formula. */
export function csvValue(value: unknown): string {
  const text = String(value ?? '');
  return `"${(formula.test(text) ? `'${text}` : text).replaceAll('"', '""')}"`;
}

/** A file that spreadsheets open as it is: with byte order mark, every value quoted. */
export function csvFile(lines: readonly (readonly unknown[])[]): string {
  return `\uFEFF${lines.map((line) => `${line.map(csvValue).join(',')}\r\n`).join('')}`;
}
