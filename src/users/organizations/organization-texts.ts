import { AppConstants, withRefused } from '../../core/records/app-constants';
import { withOtherCode } from '../../core/records/telephone-number';
import type { VendorOrganizationRecord } from '../../core/records/users';
import type { TextField } from '../text-fields';
import { brokenRule, contactRules, type TextRule } from '../text-rules';
import type { Addressed } from '../text-session';

export type OrganizationForm = VendorOrganizationRecord & Addressed;
/** The texts of an organization that people edit. */
export type OrganizationText = 'vendorOrganisationName' | 'countryCode' | 'phoneNumber' | keyof Addressed['address'];
type OrganizationField = TextField<OrganizationForm, OrganizationText>;

interface Rule extends TextRule {
  /** What is wrong, in words. */
  faults?: Partial<Record<NonNullable<ReturnType<typeof brokenRule>>, string>>;
}

const { NameLength, EditSRNameRegex } = AppConstants;
const { countryCode, phone, addressLine1, addressLine2, city, state, zipCode, country } = contactRules;
const addressLength = 'Min 3 and max 100 Alpha numeric characters are allowed.';
const ofPlace = (name: string, rule: TextRule): Rule => ({
  ...rule,
  minLength: 3,
  faults: {
    missing: `${name} is required.`,
    length: 'Min 3 and max 50 characters are allowed',
    pattern: 'Only spaces are allowed other than characters.',
  },
});

const rules: Readonly<Record<OrganizationText, Rule>> = {
  vendorOrganisationName: {
    pattern: EditSRNameRegex,
    maxLength: NameLength,
    isOptional: false,
    faults: {
      missing: 'Organization Name is required.',
      length: '1-50 Alpha numeric characters are allowed.',
      pattern: "- , . ' and spaces are allowed.",
    },
  },
  countryCode: { ...countryCode, isOptional: true },
  phoneNumber: {
    ...phone,
    faults: {
      missing: 'Phone number is required.',
      length: 'Phone number must be lesser than 20 characters long',
      pattern: 'You have entered an invalid phone number.',
    },
  },
  addressLine1: {
    ...addressLine1,
    minLength: 3,
    faults: {
      missing: 'addressLine1 is required.',
      length: addressLength,
      pattern: 'Allowed characters are A-Z a-z 0-9 . # -',
    },
  },
  addressLine2: {
    ...addressLine2,
    minLength: 3,
    faults: { length: addressLength, pattern: 'Allowed characters A-Z a-z 0-9 . # -' },
  },
  city: ofPlace('City', city),
  state: ofPlace('State', state),
  zipCode: {
    ...zipCode,
    faults: {
      missing: 'Postal code is required.',
      length: 'Postal code must have 1-20 Alpha numeric characters.',
      pattern: 'Allowed characters are - / and spaces.',
    },
  },
  country: { ...country, faults: { missing: 'Country is required.' } },
};

export const organizationTexts = Object.keys(rules) as OrganizationText[];

export function isRequired(name: OrganizationText): boolean {
  return !rules[name].isOptional;
}

/** What is wrong with a text of an organization. `countryCode` stands beside its telephone number. */
export function organizationFault(name: OrganizationText, text: string, countryCode = ''): string | undefined {
  const { faults, pattern, isNumber } = rules[name];
  const broken = brokenRule(text, rules[name], countryCode);
  const fault = broken && faults?.[broken];
  if (!fault || broken !== 'pattern') return fault;
  return isNumber ? withOtherCode(fault, text, countryCode) : withRefused(fault, text, pattern);
}

const field = (text: OrganizationText, label: string): OrganizationField => ({
  text,
  label,
  id: `${text}-edit-id`,
  fault: 'changed',
  columns: 2,
  tabletColumns: 3,
});

/** As they stand in the form, row by row. */
export const organizationRows: readonly (readonly OrganizationField[])[] = [
  [{ label: 'Email id', id: 'emailId-edit-id', read: ({ emailID }) => emailID, isDisabled: true }],
  [
    field('vendorOrganisationName', 'Vendor Organization Name'),
    field('countryCode', 'Country Code'),
    field('phoneNumber', 'Contact no.'),
  ],
  [field('addressLine1', 'Address Line 1'), field('addressLine2', 'Address Line 2'), field('city', 'City')],
  [field('state', 'State/Province/Region'), field('zipCode', 'Postal code'), field('country', 'Country')],
];
