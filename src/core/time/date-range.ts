import { instantOf, readDate, writeInstant } from './texts';

interface AppointmentRange {
  startDate: string | null;
  endDate: string | null;
}

/** The text of a range field, "01/05/2026-01/07/2026", as the moments from its first to its last minute on this device. */
export function appointmentRange(text: string | null | undefined): AppointmentRange {
  const [first, last] = (text ?? '').split('-').map(readDate);
  if (!first || !last) return { startDate: null, endDate: null };
  const zone = Temporal.Now.timeZoneId();
  return {
    startDate: writeInstant(instantOf(first, Temporal.PlainTime.from('00:00'), zone)),
    endDate: writeInstant(instantOf(last, Temporal.PlainTime.from('23:59'), zone)),
  };
}
