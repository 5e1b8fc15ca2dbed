import type { UserRecord } from '../../../src/core/records/users.ts';
import type { Store } from '../../store.ts';
import { formsUsableBy } from '../order-forms/forms.ts';
import { addressLine, type StoredUser } from './people.ts';

/** The user as sent to the client, with computed members. */
export function answered(store: Store, user: StoredUser): UserRecord {
  return {
    ...user,
    contactNumberWithCountryCode: user.contactNumber && `${user.countryCode}${user.contactNumber}`,
    addressDetails: addressLine(user.address),
    ...(user.role === 'Requester'
      ? { associatedOrderForm: formsUsableBy(store, user.vendorName, user.id).map(({ id, name }) => ({ id, name })) }
      : {}),
  };
}
