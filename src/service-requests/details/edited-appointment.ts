import type { ServiceRequest } from '../../core/records/service-requests';
import { setAppointmentStartEnd } from '../../core/time/appointment-times';
import { readInstant } from '../../core/time/texts';
import { appointmentFields, movedAppointmentFaults, shiftLength } from '../../order-forms/appointment-rules';
import { orderFormFieldId } from '../../order-forms/order-form-fields';

const shiftDurationId = 'appointmentDetail_shiftDuration';

/** The moment in whole minutes, because time fields hold no seconds. */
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
 * Sets start and end of an edited request from the texts of its fields. If the appointment was not moved, all its
 * members stay exactly as they were loaded. The form writes them differently, and the difference would be sent as a
 * change, even for users who may edit a note but not the appointment.
 */
export function settleAppointment(request: ServiceRequest, loaded: ServiceRequest): void {
  const entry = request.formDataObj?.appointmentDetail;
  setAppointmentStartEnd(request);
  if (!hasSameAppointment(loaded, request)) {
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
export function appointmentFaults(form: ServiceRequest, loaded: ServiceRequest): ReadonlyMap<string, string> {
  // `setAppointmentStartEnd` keeps the old moment if a field is empty. Without the old moments, an emptied field counts
  // as a change.
  const moved = { ...form, startDate: undefined, endDate: undefined };
  setAppointmentStartEnd(moved);
  const faults = new Map<string, string>();
  if (hasSameAppointment(loaded, moved)) return faults;

  const entry = form.formDataObj?.appointmentDetail ?? {};
  const isShift = form.serviceRequestDurationType?.shiftBasedRequest ?? false;
  for (const [field, message] of movedAppointmentFaults(entry, isShift)) {
    // Skip fields that the user cannot edit: their faults would block saving for good.
    const isShown = form.orderFormDetails?.configFormDataObj?.appointmentDetail?.[field]?.isEditable;
    if (isShown) faults.set(orderFormFieldId('appointmentDetail', field), message);
  }
  const { message } = shiftLength(entry);
  if (isShift && message) faults.set(shiftDurationId, message);
  return faults;
}
