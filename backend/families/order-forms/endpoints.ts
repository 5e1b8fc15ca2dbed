import { randomUUID } from 'node:crypto';
import type { OrderForm } from '../../../src/core/records/order-forms.ts';
import { isAdministrator, requireOwnOrAdministrator, sameId } from '../../access.ts';
import { audit } from '../../audit.ts';
import { type Call, type Endpoint, Failure } from '../../endpoint.ts';
import { membersOf } from '../../input.ts';
import { found, listIn, numberIn, pageOf, sorted, type SortKey } from '../../lists.ts';
import { withDescendants } from '../procedures/tree.ts';
import {
  formsUsableBy,
  mayUse,
  orderFormsOf,
  readForm,
  refuseTakenName,
  type StoredOrderForm,
  withoutContacts,
  withUsers,
} from './forms.ts';

const byCreation: SortKey<StoredOrderForm>[] = [{ value: (form) => form.creationDate }];
const orders = new Map<string, SortKey<StoredOrderForm>[]>([
  ['', [{ value: (form) => form.creationDate, descending: true }]],
  ['datemodified', [{ value: (form) => form.lastModified, descending: true }]],
  ['asc', [{ value: (form) => form.name }]],
  ['desc', [{ value: (form) => form.name, descending: true }]],
]);

/**
 * Requesters see neither the other users of a form nor the people to whom its requests escalate, because both come with
 * phone numbers and addresses.
 */
function answered({ store, caller }: Call, forms: readonly StoredOrderForm[]): OrderForm[] {
  return forms.map((form) => {
    if (isAdministrator(caller)) return withUsers(store, caller.organization, form);
    const associatedUser = form.associatedUser.filter(({ id }) => sameId(id, caller.id));
    const orderFormConfig = withoutContacts(form.orderFormConfig);
    return withUsers(store, caller.organization, { ...form, associatedUser, orderFormConfig });
  });
}

function nextSet(call: Call): { data: OrderForm[]; token?: string } {
  const { store, caller, query } = call;
  const tags = listIn(call, 'Tags');
  const procedures = withDescendants(store, caller.organization, listIn(call, 'Procedures'));
  const users = listIn(call, 'AssociatedUsers');
  const forms = orderFormsOf(store)
    .all(caller.organization)
    .filter(
      (form) =>
        found(query.get('searchformname'), form.name) &&
        (!tags.length || form.tags.some((tag) => tags.includes(tag.id))) &&
        (!procedures.size || form.procedures.some((link) => procedures.has(link.procedureId))) &&
        (!users.length || users.some((id) => mayUse(form, id))),
    );
  const by = orders.get(query.get('sort')?.toLowerCase() ?? '');
  if (!by) throw new Failure(400, 'The list cannot be ordered like this');
  const page = pageOf(call, forms, { by, size: numberIn(call, 'MaxItemCount') || 20 });
  return { ...page, data: answered(call, page.data) };
}

function create(call: Call): { data: { id: string } } {
  const { store, caller } = call;
  const form = readForm(store, caller.organization, call.body);
  refuseTakenName(store, caller.organization, form.name);
  const id = `form-${randomUUID()}`;
  orderFormsOf(store).put(caller.organization, id, { ...form, id });
  audit(call, 'Order form created', form.name);
  return { data: { id } };
}

function replace(call: Call): void {
  const { store, caller } = call;
  const { id } = membersOf<OrderForm>(call.body);
  const stored = typeof id === 'string' && orderFormsOf(store).get(caller.organization, id);
  if (!stored) throw new Failure(404, 'The order form does not exist any more');
  const form = readForm(store, caller.organization, call.body);
  refuseTakenName(store, caller.organization, form.name, stored.id);
  orderFormsOf(store).put(caller.organization, stored.id, { ...form, id: stored.id });
  audit(call, 'Order form changed', form.name);
}

const family = '/orderformmanagement/api/OrderForm';

export const orderFormEndpoints: Endpoint[] = [
  { method: 'GET', path: `${family}/NextSet`, mayCall: 'administrator', answer: nextSet },
  {
    method: 'GET',
    path: `${family}/search/:text`,
    mayCall: 'administrator',
    answer: (call) => {
      const forms = orderFormsOf(call.store).all(call.caller.organization);
      const matches = forms.filter((form) => found(call.params['text'], form.name));
      return { data: answered(call, sorted(matches, byCreation)) };
    },
  },
  {
    method: 'GET',
    path: `${family}/requester/:requesterId`,
    mayCall: 'member',
    answer: (call) => {
      const id = call.params['requesterId']!;
      requireOwnOrAdministrator(call, id);
      return { data: answered(call, sorted(formsUsableBy(call.store, call.caller.organization, id), byCreation)) };
    },
  },
  {
    method: 'GET',
    path: `${family}/checkname/:name`,
    mayCall: 'administrator',
    answer: ({ store, caller, params }) => refuseTakenName(store, caller.organization, params['name']!),
  },
  { method: 'POST', path: family, mayCall: 'administrator', answer: create },
  { method: 'PUT', path: family, mayCall: 'administrator', answer: replace },
];
