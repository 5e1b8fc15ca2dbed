import { bareNumber, digitsAfter, mostDigits } from '../../kit/foundation/plain-text';
import { AppConstants, keepsPattern } from './app-constants';

/*
 * Telephone numbers are stored beside the code of their country. Every form that has both takes them by these rules. Where
 * no code is chosen, the number may begin with its own.
 */

/**
 * What is dialled after the country's code. People write that code once more, as in "+49 30 5550199", or the 0 that stands
 * in its place, as in "030 5550199". A number with another code keeps it, and whatever is no number stays as it was typed.
 */
export function dialledNumber(text: string, countryCode: string): string {
  const bare = bareNumber(text);
  if (!countryCode || !/^\+?\d+$/.test(bare)) return bare;
  const number = bare.replace(/^00/, '+');
  const national = number.startsWith(countryCode) ? number.slice(countryCode.length) : number;
  return digitsAfter(countryCode, national);
}

export function isTelephoneNumber(text: string, countryCode: string): boolean {
  const number = dialledNumber(text, countryCode);
  const pattern = countryCode ? AppConstants.OvelContactNumberRegex : AppConstants.ContactNumberRegex;
  return number.replace(/\D/g, '').length <= mostDigits && keepsPattern(number, pattern);
}

/** A message about a text that is no telephone number, with the reason if that is its code. */
export function withOtherCode(message: string, text: string, countryCode: string): string {
  if (!hasOtherCode(dialledNumber(text, countryCode), countryCode)) return message;
  return `${message.replace(/\.$/, '')}. It does not begin with the chosen code ${countryCode}.`;
}

function hasOtherCode(number: string, countryCode: string): boolean {
  return countryCode !== '' && /^\+\d+$/.test(number);
}
