import { AppConstants } from '../core/records/app-constants';
import type { UserAddress, UserRecord } from '../core/records/users';
import type { TextField } from './text-fields';
import { brokenRule, contactRules, type TextRule } from './text-rules';
import { type Addressed, readText } from './text-session';

/** The texts of a user's record that people edit. */
export type UserText = 'firstName' | 'lastName' | 'countryCode' | 'contactNumber' | keyof UserAddress;

export type UserForm = UserRecord & Addressed;
export type UserField = TextField<UserForm, UserText>;

const { phone, ...ofContact } = contactRules;
const ofName = { pattern: AppConstants.EditSRNameRegex, maxLength: AppConstants.UserNameLength, isOptional: false };

export const userTextRules: Readonly<Record<UserText, TextRule>> = {
  firstName: ofName,
  lastName: ofName,
  contactNumber: phone,
  ...ofContact,
};

const names: Readonly<Record<UserText, string>> = {
  firstName: 'first name',
  lastName: 'last name',
  countryCode: 'Country Code',
  contactNumber: 'phone number',
  addressLine1: 'address',
  addressLine2: 'address',
  city: 'city',
  state: 'state',
  zipCode: 'postal code',
  country: 'country',
};

export function isUserTextValid(name: UserText, text: string): boolean {
  return !brokenRule(text, userTextRules[name]);
}

/** What is wrong with a user's texts, whether they are shown or not. */
export function userTextFaults(user: UserRecord): Map<UserText, string> {
  const texts = Object.keys(names) as UserText[];
  const broken = texts.filter((text) => !isUserTextValid(text, readText(user, text)));
  return new Map(broken.map((text) => [text, `You have entered an invalid ${names[text]}.`]));
}
