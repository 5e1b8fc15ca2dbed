import { type UserField, userTextRules } from '../user-texts';

const email = (id?: string): UserField => ({
  label: 'Email',
  id,
  name: 'emailId',
  read: (user) => user.id,
  isDisabled: true,
  columns: 12,
});

/** Lets the browser fill in what it knows about the user. */
const own = (fields: readonly UserField[]): readonly UserField[] =>
  fields.map((field) => ({ ...field, autocomplete: field.text && userTextRules[field.text].autocomplete }));

/** The fields of the own profile. */
export const profileFields: readonly UserField[] = own([
  email(),
  { text: 'firstName', label: 'First name', id: 'firstName', fault: 'left' },
  { text: 'lastName', label: 'Last name', id: 'lastName', fault: 'left' },
  { text: 'countryCode', label: 'Country Code', name: 'countryCode', fault: 'changed' },
  {
    text: 'contactNumber',
    label: 'Contact Number',
    id: 'contactNumber',
    edit: { id: 'phoneNumber-edit-id' },
    fault: 'always',
  },
]);

export const profileAddressFields: readonly UserField[] = own([
  { text: 'addressLine1', label: 'Address1', id: 'address1', fault: 'left' },
  { text: 'addressLine2', label: 'Address2 (Optional)', id: 'address2', fault: 'left' },
  { text: 'city', label: 'City', id: 'city', fault: 'left' },
  { text: 'state', label: 'State/Province/Region', id: 'state', fault: 'left' },
  { text: 'zipCode', label: 'Zip Code', id: 'zipCode', fault: 'left' },
  { text: 'country', label: 'Country', id: 'country', name: 'country', fault: 'changed' },
]);

/** Those of the enrolment. */
export const enrolmentFields: readonly UserField[] = own([
  { text: 'firstName', label: 'First name', id: 'firstName', fault: 'left' },
  { text: 'lastName', label: 'Last name', id: 'lastName', fault: 'left' },
  { text: 'countryCode', label: 'Country Code', name: 'countryCode', fault: 'changed' },
  { text: 'contactNumber', label: 'Telephone', id: 'phoneNumber-input-text', fault: 'changed' },
  email('emailId'),
]);

export const enrolmentAddressFields: readonly UserField[] = own([
  { text: 'addressLine1', label: 'Address1', id: 'addressLine1-input-text', fault: 'left' },
  { text: 'addressLine2', label: 'Address2 (Optional)', id: 'addressLine2-input-text', fault: 'left' },
  { text: 'city', label: 'City', id: 'city-input-text', fault: 'left' },
  { text: 'state', label: 'State/Province/Region', id: 'state-input-text', fault: 'left' },
  { text: 'zipCode', label: 'Zip Code', id: 'zipcode-input-text', fault: 'left' },
  { text: 'country', label: 'Country', id: 'country-text', name: 'country', fault: 'changed', isListEarly: true },
]);

/** Those of an administrator. */
export const administratorFields: readonly UserField[] = own([
  email(),
  { text: 'firstName', label: 'First name', id: 'admin_first_name', fault: 'left' },
  { text: 'lastName', label: 'Last name', id: 'admin_last_name', fault: 'left' },
  { text: 'countryCode', label: 'Country Code', fault: 'changed' },
  { text: 'contactNumber', label: 'Contact Number', id: 'phoneNumber-edit-id', fault: 'changed' },
  { label: 'Vendor Name', read: ({ vendorName }) => vendorName, columns: 12 },
]);

export const administratorAddressFields: readonly UserField[] = own([
  { text: 'addressLine1', label: 'Address1', id: 'admin-address1', fault: 'left' },
  { text: 'addressLine2', label: 'Address2 (Optional)', id: 'admin-address2', fault: 'left' },
  { text: 'city', label: 'City', fault: 'left', columns: 4 },
  { text: 'state', label: 'State/Province/Region', fault: 'left', columns: 4 },
  { text: 'zipCode', label: 'Zip Code', fault: 'left', columns: 4 },
  { text: 'country', label: 'Country', fault: 'changed' },
]);
