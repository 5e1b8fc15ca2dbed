/**
 * A health specialist who can have a column in the master calendar. This is a type and no interface, because search
 * fields only accept types as their records.
 */
export type CalendarProvider = {
  /** The e-mail address. */
  id: string;
  name: string;
};
