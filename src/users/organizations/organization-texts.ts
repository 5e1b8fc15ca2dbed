import { FormControl, type ValidatorFn, Validators } from '@angular/forms';
import { AppConstants } from '../../core/records/app-constants';
import type { VendorOrganizationRecord } from '../../core/records/users';
import type { TextField } from '../text-fields';
import type { Addressed } from '../text-session';
import { contactNumberPattern } from '../user-texts';

export type OrganizationForm = VendorOrganizationRecord & Addressed;
/** The texts of an organization that people edit. */
export type OrganizationText = 'vendorOrganisationName' | 'countryCode' | 'phoneNumber' | keyof Addressed['address'];
type OrganizationField = TextField<OrganizationForm, OrganizationText>;

const { required, minLength, maxLength, pattern } = Validators;
const ofAddress = [minLength(3), maxLength(AppConstants.AddressLength)];
const ofPlace = [required, minLength(3), maxLength(AppConstants.NameLength)];

/** A chosen text only has to be there, for whatever the list offers is right. */
const rules: Readonly<Record<OrganizationText, readonly ValidatorFn[]>> = {
  vendorOrganisationName: [required, maxLength(AppConstants.NameLength), pattern(AppConstants.EditSRNameRegex)],
  countryCode: [],
  phoneNumber: [required, maxLength(AppConstants.ContactNumberLength), pattern(contactNumberPattern)],
  addressLine1: [required, ...ofAddress, pattern(AppConstants.Address1Regex)],
  addressLine2: [...ofAddress, pattern(AppConstants.Address2Regex)],
  city: [...ofPlace, pattern(AppConstants.CityRegex)],
  state: [...ofPlace, pattern(AppConstants.StateRegex)],
  zipCode: [required, maxLength(AppConstants.ZipcodeLength), pattern(AppConstants.zipcodeRegex)],
  country: [required],
};

export const organizationTexts = Object.keys(rules) as OrganizationText[];

export function isRequired(name: OrganizationText): boolean {
  return rules[name].includes(required);
}

/** The text as its rules judge it. Blanks alone are no text. */
export function controlOf(name: OrganizationText, text: string): FormControl<string | null> {
  return new FormControl(text.trim() && text, [...rules[name]]);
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
