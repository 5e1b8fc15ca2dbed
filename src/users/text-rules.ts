import { AppConstants, keepsPattern } from '../core/records/app-constants';
import type { UserAddress } from '../core/records/users';
import { dialledNumber, isTelephoneNumber } from '../core/records/telephone-number';

/** The rule for a text. */
export interface TextRule {
  /** The whole text must match. Texts that are chosen from a list need no pattern. */
  pattern?: string;
  minLength?: number;
  maxLength?: number;
  /** A telephone number, which stands beside the code of its country. */
  isNumber?: true;
  /**
   * Whether the text may be empty. Once a text is made mandatory, older records without it can no longer be saved as
   * they are.
   */
  isOptional: boolean;
}

/** Which rule a text breaks. Blanks alone are no text. */
export function brokenRule(
  typed: string,
  { pattern, minLength = 0, maxLength = Infinity, isNumber, isOptional }: TextRule,
  countryCode: string,
): 'missing' | 'length' | 'pattern' | undefined {
  const text = isNumber ? dialledNumber(typed, countryCode) : typed;
  if (!text.trim()) return isOptional ? undefined : 'missing';
  if (text.length < minLength || text.length > maxLength) return 'length';
  const isKept = isNumber ? isTelephoneNumber(typed, countryCode) : !pattern || keepsPattern(text, pattern);
  return isKept ? undefined : 'pattern';
}

const { NameLength, AddressLength, ZipcodeLength, ContactNumberLength } = AppConstants;
const chosen: TextRule = { isOptional: false };

/** The rules for address and phone, which are the same for users and organizations. */
export const contactRules = {
  countryCode: chosen,
  phone: { isNumber: true, maxLength: ContactNumberLength, isOptional: false },
  addressLine1: { pattern: AppConstants.Address1Regex, maxLength: AddressLength, isOptional: false },
  addressLine2: { pattern: AppConstants.Address2Regex, maxLength: AddressLength, isOptional: true },
  city: { pattern: AppConstants.CityRegex, maxLength: NameLength, isOptional: false },
  state: { pattern: AppConstants.StateRegex, maxLength: NameLength, isOptional: false },
  zipCode: { pattern: AppConstants.zipcodeRegex, maxLength: ZipcodeLength, isOptional: false },
  country: chosen,
} satisfies Record<keyof UserAddress | 'countryCode' | 'phone', TextRule>;
