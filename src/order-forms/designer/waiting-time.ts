import { AppConstants } from '../../core/records/app-constants';

const shortest = '00:10';
/** In hours. */
const longest = 96;

/** Formats a waiting time while it is being typed: "1234" becomes "12:34". */
export function formatWaitingTime(typed: string): string {
  if (/\d{1,2}:\d{1,2}/.test(typed)) return typed.slice(0, 5);
  const digits = typed.replace(/\D/g, '');
  const isSplit = digits.length > 1 && !typed.includes(':');
  return (isSplit ? `${digits.slice(0, 2)}:${digits.slice(2)}` : digits).slice(0, 5);
}

/** Completes a waiting time that was typed. A missing part becomes "00", and no time at all the shortest one. */
export function completeWaitingTime(text: string): string {
  if (Number(text) === 0 || text === '00:00') return shortest;
  const [hours, minutes] = text.split(':');
  return `${hours || '00'}:${minutes || '00'}`;
}

export function waitingTimeFault(text: string): string | undefined {
  const [hours = 0, minutes = 0] = text.split(':').map(Number);
  if (hours > longest || (hours === longest && minutes > 0)) return 'Max waiting time is 96hrs';
  const isTime = new RegExp(AppConstants.EscalationWaitingTimeFormatRegex).test(text);
  return isTime ? undefined : 'Waiting time is invalid';
}
