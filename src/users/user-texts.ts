import { AppConstants, keepsPattern } from '../core/records/app-constants';
import type { UserAddress, UserRecord } from '../core/records/users';
import type { TextField } from './text-fields';
import { type Addressed, readText } from './text-session';

/** The texts of a user's record that people edit. */
export type UserText = 'firstName' | 'lastName' | 'countryCode' | 'contactNumber' | keyof UserAddress;

export type UserForm = UserRecord & Addressed;
export type UserField = TextField<UserForm, UserText>;

/** One blank may part the digits. */
export const contactNumberPattern = String.raw`(?!.* .* )(?:${AppConstants.ContactNumberRegex})`;

interface Rule {
  /** Holds for the whole text; a chosen text has none, for whatever the list offers is right. */
  pattern?: string;
  maxLength?: number;
  isOptional?: boolean;
  /** What is wrong with the text. */
  fault: string;
}

const invalid = (name: string): string => `You have entered an invalid ${name}.`;

export const userTextRules: Readonly<Record<UserText, Rule>> = {
  firstName: {
    pattern: AppConstants.EditSRNameRegex,
    maxLength: AppConstants.UserNameLength,
    fault: invalid('first name'),
  },
  lastName: {
    pattern: AppConstants.EditSRNameRegex,
    maxLength: AppConstants.UserNameLength,
    fault: invalid('last name'),
  },
  countryCode: { fault: invalid('Country Code') },
  contactNumber: {
    pattern: contactNumberPattern,
    maxLength: AppConstants.ContactNumberLength,
    fault: invalid('phone number'),
  },
  addressLine1: {
    pattern: AppConstants.Address1Regex,
    maxLength: AppConstants.AddressLength,
    fault: invalid('address'),
  },
  addressLine2: {
    pattern: AppConstants.Address2Regex,
    maxLength: AppConstants.AddressLength,
    isOptional: true,
    fault: invalid('address'),
  },
  city: { pattern: AppConstants.CityRegex, maxLength: AppConstants.NameLength, fault: invalid('city') },
  state: { pattern: AppConstants.StateRegex, maxLength: AppConstants.NameLength, fault: invalid('state') },
  zipCode: {
    pattern: AppConstants.zipcodeRegex,
    maxLength: AppConstants.ZipcodeLength,
    fault: invalid('postal code'),
  },
  country: { fault: invalid('country') },
};

export function isUserTextValid(name: UserText, text: string): boolean {
  const { pattern, maxLength = Infinity, isOptional } = userTextRules[name];
  if (!text.trim()) return Boolean(isOptional);
  return text.length <= maxLength && (!pattern || keepsPattern(text, pattern));
}

/** What is wrong with a user's texts, whether they are shown or not. */
export function userTextFaults(user: UserRecord): Map<UserText, string> {
  const names = Object.keys(userTextRules) as UserText[];
  const broken = names.filter((name) => !isUserTextValid(name, readText(user, name)));
  return new Map(broken.map((name) => [name, userTextRules[name].fault]));
}
