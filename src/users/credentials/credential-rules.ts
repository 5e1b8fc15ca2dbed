import { AppConstants, keepsPattern } from '../../core/records/app-constants';
import type { CredentialRecord } from '../../core/records/users';
import { instantOf, readDate, readInstant, write, writeInstant } from '../../core/time/texts';

/** A credential as it is typed: its days are texts of date fields. */
export type CredentialEntry = Omit<CredentialRecord, 'expiryDate'> & { expiryDate: string };
export type CredentialField = keyof CredentialEntry;

const dayForm = 'MM/DD/YYYY';
/**
 * The expiry date of a credential that never expires. Other pages only compare it with the present time, so it lies far
 * ahead.
 */
const never = '12/31/9999';

const patterns = {
  name: AppConstants.CredentialNameRegex,
  credentialId: AppConstants.CredentialIdRegex,
  issuingOrg: AppConstants.CredentialOrgNameRegex,
} as const;

/** The day of a stored moment in this device's time zone. */
export function localDay(
  moment: string | null | undefined,
  zone = Temporal.Now.timeZoneId(),
): Temporal.PlainDate | null {
  return readInstant(moment)?.toZonedDateTimeISO(zone).toPlainDate() ?? null;
}

export function today(): string {
  return write(Temporal.Now.plainDateISO(), dayForm);
}

/** What the dialog begins with: a stored credential, or a new one. */
export function entryOf(stored: CredentialRecord | undefined, zone?: string): CredentialEntry {
  if (!stored) {
    return {
      name: '',
      credentialId: '',
      issuingOrg: '',
      issueDate: today(),
      expiryDate: '',
      isExpiryAvailable: true,
    };
  }
  const day = (moment: string | null | undefined) => {
    const date = localDay(moment, zone);
    return date ? write(date, dayForm) : '';
  };
  const expiryDate = stored.isExpiryAvailable ? day(stored.expiryDate) : never;
  return { ...stored, issueDate: day(stored.issueDate), expiryDate };
}

/** Makes a credential expire, with an empty date that the user has to enter, or never expire. */
export function withExpiry(entry: CredentialEntry, isExpiryAvailable: boolean): CredentialEntry {
  return { ...entry, isExpiryAvailable, expiryDate: isExpiryAvailable ? '' : never };
}

/** The faults of an entry, by field. Whether another credential has the same identifier has to be checked elsewhere. */
export function credentialFaults(entry: CredentialEntry): ReadonlyMap<CredentialField, string> {
  const faults = new Map<CredentialField, string>();
  const isBroken = (field: keyof typeof patterns) => !keepsPattern(entry[field], patterns[field]);
  if (isBroken('name')) faults.set('name', 'You have entered an invalid Credential Name.');
  if (isBroken('credentialId')) faults.set('credentialId', 'You have entered an invalid Credential ID.');
  if (isBroken('issuingOrg')) faults.set('issuingOrg', 'You have entered an invalid Issue Organisation.');
  const [issue, expiry] = [readDate(entry.issueDate), readDate(entry.expiryDate)];
  if (!issue) faults.set('issueDate', 'This is a mandatory field');
  if (!expiry) faults.set('expiryDate', 'This is a mandatory field');
  else if (issue && Temporal.PlainDate.compare(issue, expiry) > 0) {
    faults.set('expiryDate', 'Expiry Date must be later than issue date');
  }
  return faults;
}

/**
 * The record of an entry without faults. An unchanged date keeps its stored moment, which may be from another time
 * zone.
 */
export function recordOf(
  entry: CredentialEntry,
  stored?: CredentialRecord,
  zone = Temporal.Now.timeZoneId(),
): CredentialRecord {
  const before = stored && entryOf(stored, zone);
  const moment = (field: 'issueDate' | 'expiryDate') =>
    (before?.[field] === entry[field] && stored?.[field]) ||
    writeInstant(instantOf(readDate(entry[field])!, new Temporal.PlainTime(), zone));
  return { ...entry, issueDate: moment('issueDate'), expiryDate: moment('expiryDate') };
}

/** The text of a date in a list. Empty if the record has none. */
export function dayText(moment: string | null | undefined, form: string): string {
  const day = localDay(moment);
  return day ? write(day, form) : '';
}

/** The expiry date, or a text if it has passed or the credential never expires. It is still valid on its last day. */
export function expiryText(
  { isExpiryAvailable, expiryDate }: CredentialRecord,
  form: string,
  now: Temporal.ZonedDateTime = Temporal.Now.zonedDateTimeISO(),
): string {
  if (!isExpiryAvailable) return 'NA';
  const day = localDay(expiryDate, now.timeZoneId);
  if (day && Temporal.PlainDate.compare(day, now.toPlainDate()) < 0) return 'Credential Expired';
  return day ? write(day, form) : '';
}
