import { UserStatus } from '../../core/records/users';
import { type UserField, userTextRules } from '../user-texts';

/** The status as it is shown. */
export function statusText(status: UserStatus | undefined): string {
  return status === UserStatus.Inactive ? 'In-Active' : (status ?? '');
}

type Row = [text: UserField['text'], label: string, id: string, editId: string, more?: Partial<UserField>];

/** Faults show while the user types, and the fields accept no more characters than are allowed. */
const edited = ([text, label, id, editId, more]: Row): UserField => ({
  text,
  label,
  id,
  edit: { id: editId, ...more?.edit },
  fault: 'changed',
  maxLength: text && userTextRules[text].maxLength,
  isListEarly: text === 'country',
});

export const facilityField: UserField = { label: 'Customer/Facility Name', id: 'customer-name-id', columns: 12 };

export const personFields: readonly UserField[] = [
  edited(['firstName', 'First Name', 'first-name-id', 'first-name-edit-id']),
  edited(['lastName', 'Last Name', 'last-name-id', 'last-name-edit-id']),
  { label: 'Status', id: 'status-value-id', columns: 12, read: ({ invitedStatus }) => statusText(invitedStatus) },
  edited(['countryCode', 'Country Code', 'country-code', 'country-code-edit']),
  edited(['contactNumber', 'Telephone', 'telephone-id', 'phoneNumber-edit-id']),
];

export const addressFields: readonly UserField[] = [
  edited(['addressLine1', 'Address 1', 'address1-id', 'address1-edit-id']),
  edited([
    'addressLine2',
    'Address 2',
    'address2-id',
    'address2-edit-id',
    { edit: { label: 'Address 2 - (Optional)' } },
  ]),
  edited(['city', 'City', 'city-id', 'city-edit-id']),
  edited(['state', 'State', 'state-id', 'state-edit-id']),
  edited(['zipCode', 'ZipCode', 'zipcode-id', 'zipcode-edit-id']),
  edited(['country', 'Country', 'country-id', 'country-edit-id']),
];

export const webFields: readonly UserField[] = [
  { label: 'Email', id: 'email-id', hasTooltip: true, read: ({ id }) => id },
  { label: 'Website', id: 'website-id' },
];
