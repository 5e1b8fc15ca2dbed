import { type AbstractControl, FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { AppConstants, keepsPattern } from '../core/records/app-constants';
import { isTelephoneNumber } from '../core/records/telephone-number';

interface ContactField {
  label: string;
  errorMessage: string;
  /** The keyboard that phones show. */
  inputMode?: string;
  pattern?: string | RegExp;
  longest?: number;
  /** The error shows while the user types, not only after leaving the field. */
  isNumber?: true;
}

const nameField = (kind: 'first' | 'last'): ContactField => ({
  label: kind === 'first' ? 'First Name' : 'Last Name',
  errorMessage: `Please enter a valid ${kind} name. Max 40 alphabets and ' -. are allowed`,
  pattern: AppConstants.EditSRNameRegex,
  longest: AppConstants.UserNameLength,
});
const firstName = nameField('first');
const lastName = nameField('last');
const email: ContactField = {
  label: 'Email',
  errorMessage: 'Please enter a valid email id',
  inputMode: 'email',
  pattern: AppConstants.EmailRegex,
  longest: AppConstants.EmailLength,
};
const contactNumber: ContactField = {
  label: 'Contact Number',
  errorMessage: 'You have entered an invalid phone number.',
  inputMode: 'tel',
  isNumber: true,
};

/** Whom a remote operator calls. */
export const contactPeople = [
  {
    heading: 'Customer Contact / Onsite Operator at Modality',
    fields: [
      { name: 'customerContactFirstName', ...firstName },
      { name: 'customerContactLastName', ...lastName },
      { name: 'customerContactEmail', ...email },
      { name: 'customercontactNumberControl', ...contactNumber },
    ],
  },
  {
    heading: 'Customer Contact / Radiologist',
    fields: [
      { name: 'radiologistfirstName', ...firstName },
      { name: 'radiologistContactLastName', ...lastName },
      { name: 'radiologistEmail', ...email },
      { name: 'radiologistcontactNumberControl', ...contactNumber },
    ],
  },
] as const satisfies readonly { heading: string; fields: readonly (ContactField & { name: string })[] }[];

export type ContactFieldName = (typeof contactPeople)[number]['fields'][number]['name'];
export type ContactValues = Record<ContactFieldName | 'shortDescriptionControl' | 'descriptionControl', string>;

/** Blanks around a text do not count: they come along when something is pasted, and are not sent. */
const rule = ({ pattern = '', longest = Infinity, isNumber }: ContactField): ValidatorFn => {
  return ({ value }: AbstractControl<string>) => {
    const text = value.trim();
    if (!text) return { required: true };
    const isKept = isNumber ? isTelephoneNumber(text, '') : text.length <= longest && keepsPattern(text, pattern);
    return isKept ? null : { pattern: true };
  };
};

/** The typed fields of a booking. */
export function createContactForm() {
  const control = (...validators: ValidatorFn[]) => new FormControl('', { nonNullable: true, validators });
  const fields = contactPeople.flatMap(({ fields }) => fields.map((field): ContactField & { name: string } => field));
  const contacts = fields.map((field) => [field.name, control(rule(field))]);
  return new FormGroup({
    ...(Object.fromEntries(contacts) as Record<ContactFieldName, FormControl<string>>),
    // Not only blanks.
    shortDescriptionControl: control(Validators.required, Validators.pattern(/\S/)),
    descriptionControl: control(),
  });
}
