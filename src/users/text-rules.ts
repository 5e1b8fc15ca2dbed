import { AppConstants, keepsPattern } from '../core/records/app-constants';
import type { UserAddress } from '../core/records/users';

/** What a text has to keep to. */
export interface TextRule {
  /** Holds for the whole text; a chosen text has none, for whatever the list offers is right. */
  pattern?: string;
  minLength?: number;
  maxLength?: number;
  /** Whether the text may be missing. A new text that may not leaves every older record without a way to be saved. */
  isOptional: boolean;
}

/** Which rule a text breaks. Blanks alone are no text. */
export function brokenRule(
  text: string,
  { pattern, minLength = 0, maxLength = Infinity, isOptional }: TextRule,
): 'missing' | 'length' | 'pattern' | undefined {
  if (!text.trim()) return isOptional ? undefined : 'missing';
  if (text.length < minLength || text.length > maxLength) return 'length';
  return pattern && !keepsPattern(text, pattern) ? 'pattern' : undefined;
}

const { NameLength, AddressLength, ZipcodeLength, ContactNumberLength } = AppConstants;
const chosen: TextRule = { isOptional: false };

/** The same for everybody who has an address and a phone. */
export const contactRules = {
  countryCode: chosen,
  // One blank may part the digits.
  phone: {
    pattern: String.raw`(?!.* .* )(?:${AppConstants.ContactNumberRegex})`,
    maxLength: ContactNumberLength,
    isOptional: false,
  },
  addressLine1: { pattern: AppConstants.Address1Regex, maxLength: AddressLength, isOptional: false },
  addressLine2: { pattern: AppConstants.Address2Regex, maxLength: AddressLength, isOptional: true },
  city: { pattern: AppConstants.CityRegex, maxLength: NameLength, isOptional: false },
  state: { pattern: AppConstants.StateRegex, maxLength: NameLength, isOptional: false },
  zipCode: { pattern: AppConstants.zipcodeRegex, maxLength: ZipcodeLength, isOptional: false },
  country: chosen,
} satisfies Record<keyof UserAddress | 'countryCode' | 'phone', TextRule>;
