import { AppConstants } from '../core/records/app-constants';

/** A stored number begins with the two characters of its country code. */
export function splitPhoneNumber(stored: string | number | null | undefined): { countryCode: string; number: string } {
  const text = String(stored ?? '').trim();
  return { countryCode: text ? text.slice(0, 2) : AppConstants.USCountryCode, number: text.slice(2) };
}
