import { AppConstants, withRefused } from '../core/records/app-constants';
import { withOtherCode } from '../core/records/telephone-number';
import type { UserRecord } from '../core/records/users';
import type { TextField } from './text-fields';
import { brokenRule, contactRules, type TextRule } from './text-rules';
import { type Addressed, readText } from './text-session';

interface UserTextRule extends TextRule {
  /** The text as error messages call it. */
  called: string;
  /** What the browser may fill in where people write about themselves. */
  autocomplete?: string;
}

const ofName = { pattern: AppConstants.EditSRNameRegex, maxLength: AppConstants.UserNameLength, isOptional: false };
const { countryCode, phone, addressLine1, addressLine2, city, state, zipCode, country } = contactRules;

/** The texts of a user's record that people edit. */
const userTexts = {
  firstName: { ...ofName, called: 'first name', autocomplete: 'given-name' },
  lastName: { ...ofName, called: 'last name', autocomplete: 'family-name' },
  countryCode: { ...countryCode, called: 'Country Code' },
  contactNumber: { ...phone, called: 'phone number', autocomplete: 'tel-national' },
  addressLine1: { ...addressLine1, called: 'address', autocomplete: 'address-line1' },
  addressLine2: { ...addressLine2, called: 'address', autocomplete: 'address-line2' },
  city: { ...city, called: 'city', autocomplete: 'address-level2' },
  state: { ...state, called: 'state', autocomplete: 'address-level1' },
  zipCode: { ...zipCode, called: 'postal code', autocomplete: 'postal-code' },
  country: { ...country, called: 'country' },
} satisfies Record<string, UserTextRule>;

export type UserText = keyof typeof userTexts;
export type UserForm = UserRecord & Addressed;
export type UserField = TextField<UserForm, UserText>;

export const userTextRules: Readonly<Record<UserText, UserTextRule>> = userTexts;

/** `countryCode` stands beside a telephone number. */
export function isUserTextValid(name: UserText, text: string, countryCode = ''): boolean {
  return !brokenRule(text, userTextRules[name], countryCode);
}

/** What is wrong with a user's texts, whether they are shown or not. With `mayMiss`, empty ones are not. */
export function userTextFaults(user: UserRecord, mayMiss = false): Map<UserText, string> {
  const texts = (Object.keys(userTexts) as UserText[]).filter((text) => !mayMiss || readText(user, text).trim());
  const code = readText(user, 'countryCode');
  const broken = texts.filter((text) => !isUserTextValid(text, readText(user, text), code));
  return new Map(broken.map((text) => [text, messageOf(text, readText(user, text), code)]));
}

function messageOf(name: UserText, text: string, countryCode: string): string {
  const { called, pattern, maxLength, isNumber } = userTextRules[name];
  const message = `You have entered an invalid ${called}.`;
  return isNumber ? withOtherCode(message, text, countryCode) : withRefused(message, text, pattern, maxLength);
}
