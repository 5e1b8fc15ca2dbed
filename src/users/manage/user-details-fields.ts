import { UserStatus } from '../../core/records/users';
import { type UserField, userTextRules } from '../user-texts';

/** The status as it is shown. */
export function statusText(status: UserStatus | undefined): string {
  return status === UserStatus.Inactive ? 'In-Active' : (status ?? '');
}

/** Faults show while the user types, and the fields accept no more characters than are allowed. */
const edited = (field: UserField): UserField => ({
  fault: 'changed',
  maxLength: field.text && userTextRules[field.text].maxLength,
  isListEarly: field.text === 'country',
  ...field,
});

export const facilityField: UserField = { label: 'Customer/Facility Name', id: 'customer-name-id', columns: 12 };

export const personFields: readonly UserField[] = [
  edited({ text: 'firstName', label: 'First Name', id: 'first-name-id', edit: { id: 'first-name-edit-id' } }),
  edited({ text: 'lastName', label: 'Last Name', id: 'last-name-id', edit: { id: 'last-name-edit-id' } }),
  { label: 'Status', id: 'status-value-id', columns: 12, read: ({ invitedStatus }) => statusText(invitedStatus) },
  edited({ text: 'countryCode', label: 'Country Code', id: 'country-code', edit: { id: 'country-code-edit' } }),
  edited({ text: 'contactNumber', label: 'Telephone', id: 'telephone-id', edit: { id: 'phoneNumber-edit-id' } }),
];

export const addressFields: readonly UserField[] = [
  edited({ text: 'addressLine1', label: 'Address 1', id: 'address1-id', edit: { id: 'address1-edit-id' } }),
  edited({
    text: 'addressLine2',
    label: 'Address 2',
    id: 'address2-id',
    edit: { id: 'address2-edit-id', label: 'Address 2 - (Optional)' },
  }),
  edited({ text: 'city', label: 'City', id: 'city-id', edit: { id: 'city-edit-id' } }),
  edited({ text: 'state', label: 'State', id: 'state-id', edit: { id: 'state-edit-id' } }),
  edited({ text: 'zipCode', label: 'ZipCode', id: 'zipcode-id', edit: { id: 'zipcode-edit-id' } }),
  edited({ text: 'country', label: 'Country', id: 'country-id', edit: { id: 'country-edit-id' } }),
];

export const webFields: readonly UserField[] = [
  { label: 'Email', id: 'email-id', hasTooltip: true, read: ({ id }) => id },
  { label: 'Website', id: 'website-id' },
];
