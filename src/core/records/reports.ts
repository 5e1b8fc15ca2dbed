/** One column of a report: on the page and in its CSV export. */
export interface ReportColumn {
  /** The head shown. */
  name: string;
  /** The field of a row that fills the cell. */
  key: string;
  /** The head in the export. */
  colName: string;
  isSortable?: boolean;
  toBeDisplayed?: boolean;
  tableSlot?: 'scrollable' | 'frozen-right';
}
