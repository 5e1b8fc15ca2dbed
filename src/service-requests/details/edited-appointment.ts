import type { ServiceRequest } from '../../core/records/service-requests';
import { setAppointmentStartEnd } from '../../core/time/appointment-times';
import { readInstant } from '../../core/time/texts';
import { appointmentFields, movedAppointmentFaults, shiftLength } from '../../order-forms/appointment-rules';
import { orderFormFieldId } from '../../order-forms/order-form-fields';

const shiftDurationId = 'appointmentDetail_shiftDuration';

/** Time fields hold no seconds. */
function minuteOf(moment: string | null | undefined): number | undefined {
  const instant = readInstant(moment);
  return instant ? Math.floor(instant.epochMilliseconds / 60_000) : undefined;
}

function hasSameAppointment(one: ServiceRequest, other: ServiceRequest): boolean {
  return (
    one.serviceRequestDurationType?.shiftBasedRequest === other.serviceRequestDurationType?.shiftBasedRequest &&
    minuteOf(one.startDate) === minuteOf(other.startDate) &&
    minuteOf(one.endDate) === minuteOf(other.endDate)
  );
}

/**
 * Takes start and end of an edited request from its texts. An edit writes them in the zone of its device and in a form of
 * its own; as long as the moments are the same, that is no change, and not everybody who may edit a note may move the
 * appointment.
 */
export function settleAppointment(request: ServiceRequest, loaded: ServiceRequest): void {
  const entry = request.formDataObj?.appointmentDetail;
  setAppointmentStartEnd(request);
  if (!hasSameAppointment(loaded, request)) {
    const isShift = request.serviceRequestDurationType?.shiftBasedRequest ?? false;
    // The texts of the duration type that was not chosen would contradict the others.
    if (entry) for (const field of appointmentFields(!isShift)) entry[field] = '';
    return;
  }
  const { startDate, startTime, endDate, endTime, formDataObj } = loaded;
  Object.assign(request, { startDate, startTime, endDate, endTime });
  for (const field of [...appointmentFields(false), ...appointmentFields(true)]) {
    if (entry) Object.assign(entry, { [field]: formDataObj?.appointmentDetail?.[field] });
  }
}

/** What is wrong with an appointment that was moved, by the id of the field. One that was left alone is nobody's fault. */
export function appointmentFaults(form: ServiceRequest, loaded: ServiceRequest): ReadonlyMap<string, string> {
  // Texts that hold no moment leave a request as it is; here they are a change.
  const moved = { ...form, startDate: undefined, endDate: undefined };
  setAppointmentStartEnd(moved);
  const faults = new Map<string, string>();
  if (hasSameAppointment(loaded, moved)) return faults;

  const entry = form.formDataObj?.appointmentDetail ?? {};
  const isShift = form.serviceRequestDurationType?.shiftBasedRequest ?? false;
  for (const [field, message] of movedAppointmentFaults(entry, isShift)) {
    // Nobody can mend a field that does not show.
    const isShown = form.orderFormDetails?.configFormDataObj?.appointmentDetail?.[field]?.isEditable;
    if (isShown) faults.set(orderFormFieldId('appointmentDetail', field), message);
  }
  const { message } = shiftLength(entry);
  if (isShift && message) faults.set(shiftDurationId, message);
  return faults;
}
