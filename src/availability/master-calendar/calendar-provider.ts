/** A health specialist with a column of the master calendar. A type, so that search fields take it for a record. */
export type CalendarProvider = {
  /** The e-mail address. */
  id: string;
  name: string;
};
