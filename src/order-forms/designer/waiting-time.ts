import { AppConstants } from '../../core/records/app-constants';

const shortest = '00:10';
/** In hours. */
const longest = 96;

/**
 * Formats a waiting time while it is being typed: "1234" becomes "12:34". A separator that was typed stays, because
 * "2:5" is not "25". Letters alone leave the time that was there before.
 */
export function formatWaitingTime(typed: string, before = ''): string {
  if (/^[^\d:.,]+$/.test(typed)) return before;
  const text = typed.replace(/[^\d:.,]/g, '').replace(/:+/g, ':');
  return (/^\d{2,}$/.test(text) ? `${text.slice(0, 2)}:${text.slice(2)}` : text).slice(0, 5);
}

/**
 * Completes a waiting time that was typed. A missing part becomes "00", and no time at all the shortest one. A single digit
 * of minutes stays as it is, and so is a fault: "130" shows as "13:0", and may mean half past one as well as 13 hours.
 */
export function completeWaitingTime(text: string): string {
  const [, hours = '', minutes = ''] = /^(\d{0,2}):(\d\d)?$/.exec(text) ?? [];
  if (!/[1-9]/.test(text)) return shortest;
  if (hours || minutes) return `${hours.padStart(2, '0')}:${minutes || '00'}`;
  return /^\d+$/.test(text) ? `${text}:00` : text;
}

export function waitingTimeFault(text: string): string | undefined {
  const [hours = 0, minutes = 0] = text.split(':').map(Number);
  if (hours > longest || (hours === longest && minutes > 0)) return 'Max waiting time is 96hrs';
  const isTime = new RegExp(AppConstants.EscalationWaitingTimeFormatRegex).test(text);
  return isTime ? undefined : 'Waiting time is invalid';
}
