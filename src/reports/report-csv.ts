import { csvValue } from '../core/records/csv';
import type { ReportColumn } from '../core/records/reports';

/**
 * The file of the rows that were ticked: with byte order mark, every line ended by CR LF, each value followed by a comma.
 * Zero, false and empty values are left out.
 */
export function ConvertToCSV(rows: readonly object[], columns: readonly ReportColumn[]): string {
  const lines = rows.map((row) =>
    columns
      .map(({ key }) => (row as Record<string, unknown>)[key])
      .map((value) => (value && String(value) ? `${csvValue(value)},` : ','))
      .join(''),
  );
  return `\uFEFF${[columns.map(({ colName }) => colName).join(), ...lines].map((line) => `${line}\r\n`).join('')}`;
}
