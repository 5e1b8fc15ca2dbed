import {
  type OvelPreorderForm,
  type OvelPreorderRequest,
  type OvelUserDetail,
  PREORDER_STEPS,
  type PreorderStatus,
  type PreorderStatusChange,
  type PreorderStatusInfo,
} from '../../../src/core/records/pre-orders.ts';
import { VendorFeature } from '../../../src/core/records/users.ts';
import { readDate, readTime, write } from '../../../src/core/time/texts.ts';
import { sameId } from '../../access.ts';
import { type Call, type Endpoint, Failure } from '../../endpoint.ts';
import type { Collection, Store } from '../../store.ts';
import { organizationsOf } from '../users/people.ts';
import { daysOf, zoned } from './times.ts';

/** A pre-order with the members that are always stored. */
export interface StoredPreorder extends OvelPreorderRequest {
  createdDate: string;
  emailId: string;
  status: PreorderStatusInfo & { currentStatus: PreorderStatus; statusChangeHistory: PreorderStatusChange[] };
  preOrderForm: OvelPreorderForm;
  ovelUserDetail: OvelUserDetail;
  /** The last change of any kind. Only the report shows it. */
  lastUpdate: { by: string; at: string };
}

export function preordersOf(store: Store): Collection<StoredPreorder> {
  return store.collection('pre-orders');
}

export function preorderFormsOf(store: Store): Collection<OvelPreorderForm> {
  return store.collection('pre-order-forms');
}

/** Removes a deleted user from the administrators of all forms. A form without any has nobody to notify. */
export function removeUserFromPreorderForms(store: Store, organization: string, userId: string): void {
  const forms = preorderFormsOf(store);
  for (const form of forms.all(organization)) {
    const associatedAdmins = form.associatedAdmins?.filter(({ id }) => !sameId(id, userId));
    if (!associatedAdmins || associatedAdmins.length === form.associatedAdmins?.length) continue;
    const isNotificationOn = form.isNotificationOn === true && associatedAdmins.length > 0;
    forms.put(organization, form.id, { ...form, associatedAdmins, isNotificationOn });
  }
}

/**
 * As long as a pre-order is open, the days and hours of the program count as they are now, and until something is booked
 * its texts, too. The rest of a pre-order's form is its own, because administrators may have changed it there.
 */
function upToDate(preorder: StoredPreorder, form: OvelPreorderForm | undefined): StoredPreorder {
  const { currentStatus } = preorder.status;
  if (!form || !PREORDER_STEPS[currentStatus].length) return preorder;
  const { isPreOrderFormUpdated, customerCommunicationSection } = form;
  const present = {
    availability: { ...form.availability, days: [...daysOf(form)] },
    isPreOrderFormUpdated,
    ...(currentStatus === 'Created' ? { customerCommunicationSection } : {}),
  };
  return { ...preorder, preOrderForm: { ...preorder.preOrderForm, ...present } };
}

export function allPreorders(store: Store, organization: string): StoredPreorder[] {
  const forms = new Map(
    preorderFormsOf(store)
      .all(organization)
      .map((form) => [form.id, form]),
  );
  return preordersOf(store)
    .all(organization)
    .map((preorder) => upToDate(preorder, forms.get(preorder.preOrderForm.id)));
}

export function findPreorder(store: Store, organization: string, id: string): StoredPreorder | undefined {
  const preorder = preordersOf(store).get(organization, id);
  return preorder && upToDate(preorder, preorderFormsOf(store).get(organization, preorder.preOrderForm.id));
}

export function preorderIn({ store, caller, params }: Call): StoredPreorder {
  const preorder = findPreorder(store, caller.organization, params['id']!);
  if (!preorder) throw new Failure(404, 'The preorder does not exist any more');
  return preorder;
}

export function hasFeature({ store, caller }: Call, feature: VendorFeature): boolean {
  return organizationsOf(store).get('', caller.organization)?.features.includes(feature) ?? false;
}

/** An endpoint for administrators of organizations with pre-orders. */
export function ovelEndpoint(method: Endpoint['method'], path: string, answer: Endpoint['answer']): Endpoint {
  return {
    method,
    path: `/ovel/api/${path}`,
    mayCall: 'administrator',
    answer: (call) => {
      if (!hasFeature(call, VendorFeature.Ovel)) {
        throw new Failure(403, 'Your organization does not work with preorders');
      }
      return answer(call);
    },
  };
}

export function answered({ lastUpdate: _, preOrderForm, ...preorder }: StoredPreorder): OvelPreorderRequest {
  const facilityLocation = zoned(preOrderForm.facilityLocation);
  return { ...preorder, preOrderForm: { ...preOrderForm, ...(facilityLocation && { facilityLocation }) } };
}

export function customerOf({ ovelUserDetail: { firstName, lastName } }: StoredPreorder): string {
  return `${firstName ?? ''} ${lastName ?? ''}`.trim();
}

/** "2026-03-05T09:30:00": a time without a zone. */
export function appointmentOf({ appointmentDate, startTime }: StoredPreorder): string {
  const day = readDate(appointmentDate);
  if (!day) return '';
  const time = readTime(startTime);
  return `${write(day, 'YYYY-MM-DD')}T${time ? write(time, 'HH:mm:ss') : '00:00:00'}`;
}
