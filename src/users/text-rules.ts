import { AppConstants, keepsPattern } from '../core/records/app-constants';
import type { UserAddress } from '../core/records/users';
import { bareNumber } from '../kit/foundation/plain-text';

/** The rule for a text. */
export interface TextRule {
  /** The whole text must match. Texts that are chosen from a list need no pattern. */
  pattern?: string;
  minLength?: number;
  maxLength?: number;
  /** A telephone number is judged as its field leaves it, also while it is typed. */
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
): 'missing' | 'length' | 'pattern' | undefined {
  const text = isNumber ? bareNumber(typed) : typed;
  if (!text.trim()) return isOptional ? undefined : 'missing';
  if (text.length < minLength || text.length > maxLength) return 'length';
  return pattern && !keepsPattern(text, pattern) ? 'pattern' : undefined;
}

const { NameLength, AddressLength, ZipcodeLength, ContactNumberLength } = AppConstants;
const chosen: TextRule = { isOptional: false };

/** The rules for address and phone, which are the same for users and organizations. */
export const contactRules = {
  countryCode: chosen,
  phone: {
    pattern: AppConstants.ContactNumberRegex,
    maxLength: ContactNumberLength,
    isNumber: true,
    isOptional: false,
  },
  addressLine1: { pattern: AppConstants.Address1Regex, maxLength: AddressLength, isOptional: false },
  addressLine2: { pattern: AppConstants.Address2Regex, maxLength: AddressLength, isOptional: true },
  city: { pattern: AppConstants.CityRegex, maxLength: NameLength, isOptional: false },
  state: { pattern: AppConstants.StateRegex, maxLength: NameLength, isOptional: false },
  zipCode: { pattern: AppConstants.zipcodeRegex, maxLength: ZipcodeLength, isOptional: false },
  country: chosen,
} satisfies Record<keyof UserAddress | 'countryCode' | 'phone', TextRule>;
