import { AppConstants } from '../core/records/app-constants';

const digits = new RegExp(AppConstants.OvelContactNumberRegex);

/** Whether a customer can be called under a number, which stands without its country code: one blank at most. */
export function isContactNumber(text: string): boolean {
  return digits.test(text) && text.length <= AppConstants.ContactNumberLength && text.split(' ').length <= 2;
}

/** A number of the country code +1 as people write it, "(212) 555-0100" or "1 212 555 0100", as it can be called. */
export function dialledNumber(text: string): string {
  const digits = text.replace(/[\s().-]/g, '');
  // No number there begins with a 1 of its own.
  return digits.replace(/^(?:\+1|1(?=\d{10}$))/, '');
}

/** A stored number begins with the two characters of its country code. */
export function splitPhoneNumber(stored: string | number | null | undefined): { countryCode: string; number: string } {
  const text = String(stored ?? '').trim();
  return { countryCode: text ? text.slice(0, 2) : AppConstants.USCountryCode, number: text.slice(2) };
}
