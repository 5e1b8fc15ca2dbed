import {
  type OvelPreorderRequestPage,
  type OvelProgramCount,
  type OvelUserProfile,
  type PreorderStatus,
} from '../../../src/core/records/pre-orders.ts';
import type { Call } from '../../endpoint.ts';
import { found, listIn, numberIn, orderIn, pageOf, type SortKey, wantedDays } from '../../lists.ts';
import {
  allPreorders,
  answered,
  appointmentOf,
  customerOf,
  preorderFormsOf,
  preordersOf,
  type StoredPreorder,
} from './pre-orders.ts';

const orders: Record<string, SortKey<StoredPreorder>['value']> = {
  creationdate: ({ createdDate }) => createdDate,
  appointmentdate: (preorder) => appointmentOf(preorder) || null,
  programname: ({ preOrderForm }) => preOrderForm.programName,
};

/** The requested order, such as "creationdate:asc". Newest first by default. */
export function ordersOf(call: Call): SortKey<StoredPreorder>[] {
  const asked = orderIn(call, orders);
  const newestFirst = { value: orders['creationdate']!, descending: true };
  return asked ? [asked, newestFirst] : [newestFirst];
}

/** The organization's pre-orders that match the search and the dates. */
export function restricted(call: Call): StoredPreorder[] {
  const isWanted = wantedDays(call);
  const text = call.query.get('searchreq');
  return allPreorders(call.store, call.caller.organization).filter(
    (preorder) =>
      isWanted(preorder.appointmentDate?.replaceAll('/', '-')) && found(text, customerOf(preorder), preorder.emailId),
  );
}

function counts(preorders: readonly StoredPreorder[]): Record<PreorderStatus, number> {
  const result = { Created: 0, Submitted: 0, Confirmed: 0, Closed: 0, Canceled: 0 };
  for (const { status } of preorders) result[status.currentStatus]++;
  return result;
}

function page(call: Call): OvelPreorderRequestPage {
  const preorders = restricted(call);
  const wanted = listIn(call, 'Status').map((status) => status.toLowerCase());
  const rows = preorders.filter(({ status }) => !wanted.length || wanted.includes(status.currentStatus.toLowerCase()));
  const { data, token } = pageOf(call, rows, { by: ordersOf(call), size: numberIn(call, 'PageLimit') || 50 });
  const isCounted = call.query.get('iscountrequired') === 'true';
  return {
    data: {
      preOrderRequestList: data.map(answered),
      ...(isCounted ? { statusWiseCountCount: counts(preorders) } : {}),
    },
    ...(token ? { token } : {}),
  };
}

/** Programs without pre-orders are listed too. */
function programCounts({ store, caller }: Call): { data: OvelProgramCount[] } {
  const preorders = preordersOf(store).all(caller.organization);
  const data = preorderFormsOf(store)
    .all(caller.organization)
    .map(({ id, programName = '' }) => ({
      count: preorders.filter(({ preOrderForm }) => preOrderForm.id === id).length,
      program: { programName },
    }));
  return { data };
}

export function list(call: Call): OvelPreorderRequestPage | { data: OvelProgramCount[] } {
  return call.query.get('isprogramcountrequired') === 'true' ? programCounts(call) : page(call);
}

/** Every customer with a pre-order, each once. */
export function customers({ store, caller }: Call): { data: OvelUserProfile[] } {
  const profiles = new Map<string, OvelUserProfile>();
  for (const { emailId: email, ovelUserDetail } of preordersOf(store).all(caller.organization)) {
    const { firstName = '', lastName = '' } = ovelUserDetail;
    profiles.set(email.toLowerCase(), { firstName, lastName, email });
  }
  return { data: [...profiles.values()] };
}
