import { AppConstants } from '../core/records/app-constants';
import { bareNumber } from '../kit/foundation/plain-text';

const digits = new RegExp(AppConstants.OvelContactNumberRegex);

/** Whether a text is a phone number, without its country code. It may contain one space. */
export function isContactNumber(text: string): boolean {
  return digits.test(text) && text.length <= AppConstants.ContactNumberLength && text.split(' ').length <= 2;
}

/** The digits to dial after the country code. People write them as "(212) 555-0100" or "1 212 555 0100". */
export function dialledNumber(text: string, countryCode: string = AppConstants.USCountryCode): string {
  const digits = bareNumber(text);
  // Numbers with the country code +1 never begin with a 1, so a leading 1 belongs to the code.
  return countryCode === AppConstants.USCountryCode ? digits.replace(/^(?:\+1|1(?=\d{10}$))/, '') : digits;
}

/** A stored number begins with the two characters of its country code. */
export function splitPhoneNumber(stored: string | number | null | undefined): { countryCode: string; number: string } {
  const text = String(stored ?? '').trim();
  return { countryCode: text ? text.slice(0, 2) : AppConstants.USCountryCode, number: text.slice(2) };
}
