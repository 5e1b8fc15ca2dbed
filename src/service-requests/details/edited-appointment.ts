import { fillAppointmentTexts, setAppointmentStartEnd } from '../../core/records/appointment-times';
import type { ServiceRequest } from '../../core/records/service-requests';
import { readDate, readTime } from '../../core/time/texts';
import { appointmentFields, checkWholeAppointment, shiftLength } from '../../order-forms/appointment-rules';
import { orderFormFieldId } from '../../order-forms/order-form-fields';

const shiftDurationId = 'appointmentDetail_shiftDuration';

/** What the fields of the appointment say, in whole minutes because time fields hold no seconds. */
function saidTimes({ formDataObj, serviceRequestDurationType }: ServiceRequest): string {
  const isShift = serviceRequestDurationType?.shiftBasedRequest ?? false;
  const times = appointmentFields(isShift).map((field) => {
    const text = formDataObj?.appointmentDetail?.[field];
    return readDate(text) ?? readTime(text)?.with({ second: 0 }) ?? '';
  });
  return [isShift, ...times].join();
}

/**
 * Whether the fields still say what they said when the edit began. Their texts are compared, not the moments: in the
 * hour that clocks repeat in autumn, one text stands for two.
 */
function hasSameAppointment(loaded: ServiceRequest, request: ServiceRequest): boolean {
  const before = structuredClone(loaded);
  fillAppointmentTexts(before);
  return saidTimes(before) === saidTimes(request);
}

/**
 * Sets start and end of an edited request from the texts of its fields. If the appointment was not moved, all its
 * members stay exactly as they were loaded. The form writes them differently, and the difference would be sent as a
 * change, even for users who may edit a note but not the appointment.
 */
export function settleAppointment(request: ServiceRequest, loaded: ServiceRequest): void {
  const entry = request.formDataObj?.appointmentDetail;
  if (!hasSameAppointment(loaded, request)) {
    setAppointmentStartEnd(request);
    const isShift = request.serviceRequestDurationType?.shiftBasedRequest ?? false;
    // Empty the fields of the other duration type: they would contradict the new appointment.
    if (entry) for (const field of appointmentFields(!isShift)) entry[field] = '';
    return;
  }
  const { startDate, startTime, endDate, endTime, formDataObj } = loaded;
  Object.assign(request, { startDate, startTime, endDate, endTime });
  for (const field of [...appointmentFields(false), ...appointmentFields(true)]) {
    if (entry) Object.assign(entry, { [field]: formDataObj?.appointmentDetail?.[field] });
  }
}

/**
 * The faults of a moved appointment, by the id of the field. One that was not moved has none, even if it has passed.
 */
export function appointmentFaults(
  form: ServiceRequest,
  loaded: ServiceRequest,
  now: Temporal.ZonedDateTime,
): ReadonlyMap<string, string> {
  const faults = new Map<string, string>();
  if (hasSameAppointment(loaded, form)) return faults;

  const entry = form.formDataObj?.appointmentDetail ?? {};
  const isShift = form.serviceRequestDurationType?.shiftBasedRequest ?? false;
  for (const [field, message] of checkWholeAppointment(entry, isShift, () => true, now)) {
    // Skip fields that the user cannot edit: their faults would block saving for good.
    const isShown = form.orderFormDetails?.configFormDataObj?.appointmentDetail?.[field]?.isEditable;
    if (isShown) faults.set(orderFormFieldId('appointmentDetail', field), message);
  }
  const { message } = shiftLength(entry);
  if (isShift && message) faults.set(shiftDurationId, message);
  return faults;
}
