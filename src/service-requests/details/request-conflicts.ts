import type { OrderFormFieldKey, OrderFormSectionKey } from '../../core/records/order-forms';
import type { ServiceRequest } from '../../core/records/service-requests';
import { type Conflict, conflictText, type MergeRules } from '../../core/state/editing/merge';
import { isSame } from '../../core/records/same';
import { movedOn, toldStatus } from '../../core/state/editing/moved-on';
import { statusText } from '../../core/records/service-request-status';
import { dayInWords, readTime, write } from '../../core/time/texts';
import { appointmentFields } from '../../order-forms/appointment-rules';
import { ORDER_FORM_SECTIONS, orderFormFieldId, requestFieldsOf } from '../../order-forms/order-form-fields';
import { type DetailsUse, mayEditCrucialFields, whyClosed } from './crucial-fields';
import { fieldLabel } from './field-values';
import { proceduresId, type RequestForm, requestForm } from './request-editor';
import { requestFields } from './request-fields';

const timeFields = [...appointmentFields(false), ...appointmentFields(true)];
const moments = ['startDate', 'startTime', 'endDate', 'endTime'] as const;
const durationType = 'serviceRequestDurationType';

/** Dates, times and duration type of an appointment are merged as one value. */
export const requestRules: MergeRules = { together: [[...moments, ...timeFields, durationType]] };

/** The section and field in a path such as "/formDataObj/orderingFacility/address". */
function fieldAt(path: string) {
  const [, root, section, key] = path.split('/');
  const isSection = root === 'formDataObj' && ORDER_FORM_SECTIONS.some((each) => each.key === section);
  if (!isSection || !key) return undefined;
  return { section: section as OrderFormSectionKey, key: key as OrderFormFieldKey };
}

/** The id of the element that shows the member in conflict. */
export function conflictField({ path }: Conflict): string | undefined {
  if (path === '/status') return 'dropdown-services';
  if (path.startsWith('/procedures')) return proceduresId;
  if (path.startsWith('/facilityLocation')) return orderFormFieldId('orderingFacility', 'address');
  const place = fieldAt(path);
  const field = place && requestFieldsOf(place.section).find(({ key }) => key === place.key);
  return field && requestFields.id(field);
}

/** The text about a conflict, with the labels of the page. Empty if another conflict already tells the same. */
export function tellConflict({ path, now }: Conflict, request: ServiceRequest): string {
  const to = (value: unknown, name: string) => conflictText({ path, now: value }, name);
  const [, root = ''] = path.split('/');
  if (root === 'status') return toldStatus({ status: String(now) });
  if (root === 'procedures') return to({}, 'procedures');
  if (root === 'facilityLocation') return to((now as ServiceRequest['facilityLocation'])?.address, 'address');
  if (root === durationType) {
    const { shiftBasedRequest } = (now as ServiceRequest[typeof durationType]) ?? {};
    return to(shiftBasedRequest ? 'shift-based' : 'procedure-based', 'duration');
  }
  if (moments.some((name) => name === root)) return '';
  const place = fieldAt(path);
  const field = place && requestFieldsOf(place.section).find(({ key }) => key === place.key);
  if (!field) return conflictText({ path, now });
  if (field.kind !== 'date' && field.kind !== 'time') {
    const value = typeof now === 'object' ? (now as { value?: string } | null)?.value : now;
    return to(value, fieldLabel(request, field) || field.label.toLowerCase());
  }
  // An empty field belongs to the duration type that is not in use: there is nothing to tell.
  const time = field.kind === 'time' ? readTime(String(now)) : null;
  const text = time ? write(time, 'hh:mm A') : dayInWords(String(now));
  return now ? to(text || now, field.label.toLowerCase()) : '';
}

/**
 * Tells whoever has chosen a status what has happened to the request meanwhile: it would count for somebody else by now.
 * If nobody is assigned any more, the service would refuse it each time, so the choice is taken back.
 */
export function settleStatus(form: RequestForm, stored: ServiceRequest, seen: ServiceRequest): string[] {
  const wanted = form.status;
  const text = wanted === stored.status ? undefined : movedOn(seen, stored);
  if (!text) return [];
  if (stored.healthSpecialistId || wanted === 'Requested') return [text];
  form.status = stored.status;
  return [text, `Nobody is assigned to it any more, so it cannot become ${statusText(wanted)}.`];
}

/**
 * If procedures, appointment and place may no longer be changed, takes the user's changes of them back and returns
 * texts that say so. The rest of the edit can still be saved.
 */
export function keepCrucialFields(form: RequestForm, stored: ServiceRequest, use: DetailsUse): string[] {
  if (mayEditCrucialFields(stored, use)) return [];
  const fresh = requestForm(stored);
  const crucialOf = ({ formDataObj, ...request }: RequestForm) => ({
    procedures: request.procedures,
    place: [request.facilityLocation, formDataObj?.orderingFacility?.address],
    times: [request[durationType], ...timeFields.map((field) => formDataObj?.appointmentDetail?.[field])],
  });
  if (isSame(crucialOf(form), crucialOf(fresh))) return [];

  delete form.mapAddress;
  for (const name of [...moments, 'procedures', 'facilityLocation', durationType] as const) {
    Object.assign(form, { [name]: fresh[name] });
  }
  const [own, now] = [form.formDataObj, fresh.formDataObj];
  for (const field of timeFields) {
    if (own?.appointmentDetail) Object.assign(own.appointmentDetail, { [field]: now?.appointmentDetail?.[field] });
  }
  if (own?.orderingFacility) Object.assign(own.orderingFacility, { address: now?.orderingFacility?.address });
  return [whyClosed(stored), 'Procedures, appointment and place can no longer be changed.'];
}
