import { AppConstants } from '../../core/records/app-constants';

const shortest = '00:10';
/** In hours. */
const longest = 96;

/**
 * Puts the colon of a waiting time while its digits are typed: "1234" becomes "12:34". Whatever else was typed or pasted
 * stays, to be refused: "90 min" are not 90 hours, and "12345" is not "12:34".
 */
export function formatWaitingTime(typed: string): string {
  const text = typed.trimStart().replace(/:[\s:]+/g, ':');
  return /^\d{2,}$/.test(text) ? `${text.slice(0, 2)}:${text.slice(2)}` : text;
}

/**
 * Completes a waiting time that was typed. A missing part becomes "00", and no time at all the shortest one. A single digit
 * of minutes stays as it is, and so is a fault: "130" shows as "13:0", and may mean half past one as well as 13 hours.
 */
export function completeWaitingTime(typed: string): string {
  const text = typed.trim();
  const [, hours = '', minutes = ''] = /^(\d{0,2}):(\d\d)?$/.exec(text) ?? [];
  if (/^[0:]*$/.test(text)) return shortest;
  if (hours || minutes) return `${hours.padStart(2, '0')}:${minutes || '00'}`;
  return /^\d+$/.test(text) ? `${text}:00` : text;
}

export function waitingTimeFault(text: string): string | undefined {
  const [hours = 0, minutes = 0] = text.split(':').map(Number);
  if (hours > longest || (hours === longest && minutes > 0)) return 'Max waiting time is 96hrs';
  const isTime = new RegExp(AppConstants.EscalationWaitingTimeFormatRegex).test(text);
  return isTime ? undefined : 'Waiting time is invalid';
}
