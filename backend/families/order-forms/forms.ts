import { AppConstants, keepsPattern } from '../../../src/core/records/app-constants.ts';
import type {
  AssociatedUser,
  EscalationConfig,
  EscalationLevel,
  OrderForm,
  OrderFormConfig,
  OrderFormSection,
  OrderFormSections,
} from '../../../src/core/records/order-forms.ts';
import { buildProcedureHierarchy, type LinkedProcedure } from '../../../src/core/records/procedures.ts';
import { UserRole } from '../../../src/core/records/users.ts';
import { sameId } from '../../access.ts';
import { Failure } from '../../endpoint.ts';
import { lineOf, listOf, membersOf, offered, textOf } from '../../input.ts';
import type { Collection, Store } from '../../store.ts';
import { proceduresIn } from '../procedures/tree.ts';
import { tagsIn } from '../tags.ts';
import { type StoredUser, usersOf } from '../users/people.ts';

/** Stores only the ids of the requesters, so that a form always shows their present names and status. */
export interface StoredOrderForm extends Omit<OrderForm, 'associatedUser'> {
  id: string;
  procedures: LinkedProcedure[];
  orderFormConfig: OrderFormConfig;
  associatedUser: { id: string }[];
}

export function orderFormsOf(store: Store): Collection<StoredOrderForm> {
  return store.collection('order-forms');
}

/** The form as it is answered. */
export function withUsers(store: Store, organization: string, form: StoredOrderForm): OrderForm {
  const users = usersOf(store);
  const associatedUser = form.associatedUser.flatMap(({ id }) => {
    const user = users.get(organization, id);
    if (!user) return [];
    const { firstName, lastName, countryCode, contactNumber, address, invitedStatus } = user;
    return [{ id: user.id, firstName, lastName, countryCode, contactNumber, address, invitedStatus }];
  });
  return { ...form, associatedUser };
}

export function mayUse(form: StoredOrderForm, requesterId: string): boolean {
  return form.associatedUser.some((user) => sameId(user.id, requesterId));
}

export function formsUsableBy(store: Store, organization: string, requesterId: string): StoredOrderForm[] {
  return orderFormsOf(store)
    .all(organization)
    .filter((form) => mayUse(form, requesterId));
}

/** Removes a deleted user from the requesters and escalation paths of all forms. */
export function removeUserFromForms(store: Store, organization: string, userId: string): void {
  const forms = orderFormsOf(store);
  for (const form of forms.all(organization)) {
    const associatedUser = form.associatedUser.filter((user) => !sameId(user.id, userId));
    const path = form.orderFormConfig.escalationConfig;
    const levels = levelsOf(form.orderFormConfig);
    const escalationLevels = levels.filter((level) => !sameId(level.emaildId, userId));
    const same = associatedUser.length === form.associatedUser.length && escalationLevels.length === levels.length;
    if (same) continue;
    const orderFormConfig = { ...form.orderFormConfig };
    if (path) orderFormConfig.escalationConfig = { ...path, escalationLevels };
    forms.put(organization, form.id, { ...form, associatedUser, orderFormConfig });
  }
}

export function refuseTakenName(store: Store, organization: string, name: string, own?: string): void {
  const wanted = name.trim().toLowerCase();
  const taken = orderFormsOf(store)
    .all(organization)
    .some((form) => form.id !== own && form.name.trim().toLowerCase() === wanted);
  if (taken) throw new Failure(400, 'Form name already exists. Try another name.');
}

/**
 * Reads a sent form. Procedures, tags and users are taken from the stored records by their ids. Unknown members are
 * kept.
 */
export function readForm(store: Store, organization: string, body: unknown): Omit<StoredOrderForm, 'id'> {
  const sent = membersOf<OrderForm>(body);
  const name = textOf(sent.name, 'The name');
  if (!keepsPattern(name, AppConstants.OrderFormNameRegex)) {
    throw new Failure(400, "The name needs 1 to 100 letters, digits, blanks or the characters . , ' $ : + -");
  }
  const procedures = proceduresIn(store, organization, sent.procedures)
    .filter(({ parentProcedure }) => parentProcedure)
    .map(buildProcedureHierarchy);
  if (!procedures.length) throw new Failure(400, 'The form needs a procedure below the first level');
  const tags = tagsIn(store, organization, sent.tags);
  const associatedUser = listOf(sent.associatedUser, 'The list of requesters').flatMap((each) => {
    const user = membersOf<AssociatedUser>(each);
    const { id, role } = userIn(store, organization, user.id, user);
    return role === UserRole.Requester ? [{ id }] : [];
  });
  const { escalationConfig, ...config } = membersOf<OrderFormConfig>(sent.orderFormConfig);
  const orderFormConfig = {
    ...config,
    ...(escalationConfig ? { escalationConfig: readEscalation(store, organization, escalationConfig) } : {}),
  } as OrderFormConfig;
  membersOf(sent.facilityLocation);
  for (const section of Object.values(membersOf<OrderFormSections>(sent.sections))) {
    membersOf(membersOf<OrderFormSection>(section).sectionConfig);
  }
  return { ...(body as OrderForm), name, procedures, tags, associatedUser, orderFormConfig };
}

function userIn(
  store: Store,
  organization: string,
  id: unknown,
  { firstName, lastName }: { firstName?: unknown; lastName?: unknown },
): StoredUser {
  const name = [lineOf(firstName, 'The first name'), lineOf(lastName, 'The last name')].join(' ');
  return offered(usersOf(store).get(organization, String(id)), name);
}

function readEscalation(store: Store, organization: string, path: unknown): EscalationConfig {
  const { retryEscalation, escalationLevels } = membersOf<EscalationConfig>(path);
  if (!Array.isArray(escalationLevels)) throw new Failure(400, 'The escalation path has no levels');
  const levels = listOf(escalationLevels, 'The escalation path', 5).map((level) => {
    const sent = membersOf<EscalationLevel>(level);
    const waitingTime = textOf(sent.waitingTime, 'The waiting time');
    if (!/^\d\d:[0-5]\d$/.test(waitingTime)) throw new Failure(400, 'Waiting time is invalid');
    if (sent.emaildId) userIn(store, organization, sent.emaildId, sent);
    return {
      ...sent,
      firstName: lineOf(sent.firstName, 'The first name'),
      lastName: lineOf(sent.lastName, 'The last name'),
      emaildId: textOf(sent.emaildId, 'The e-mail address'),
      countryCode: textOf(sent.countryCode, 'The country code'),
      contactNumber: textOf(sent.contactNumber, 'The contact number'),
      waitingTime,
    } as EscalationLevel;
  });
  return { retryEscalation: retryEscalation === true, escalationLevels: levels };
}

/** The settings of a form, or of a request made from it, without the people to whom it escalates. */
export function withoutContacts(config: OrderFormConfig): OrderFormConfig {
  if (!config.escalationConfig) return config;
  const escalationLevels = levelsOf(config).map(({ waitingTime }) => ({ waitingTime }) as EscalationLevel);
  return { ...config, escalationConfig: { ...config.escalationConfig, escalationLevels } };
}

/** The levels of the escalation path of a form, or of a request made from it. Old records may lack parts of it. */
export function levelsOf(config: Pick<OrderFormConfig, 'escalationConfig'>): EscalationLevel[] {
  const levels: unknown = config.escalationConfig?.escalationLevels;
  const isWhole = (level: EscalationLevel | null): boolean =>
    typeof level?.emaildId === 'string' && typeof level.waitingTime === 'string';
  return Array.isArray(levels) ? (levels as EscalationLevel[]).filter(isWhole) : [];
}
