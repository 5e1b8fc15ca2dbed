import type { OrderFormSectionKey } from '../core/records/order-forms';
import type { CustomFieldValue, ServiceRequest, ServiceRequestFormData } from '../core/records/service-requests';
import { ORDER_FORM_SECTIONS, requestFieldsOf } from './order-form-fields';

type Stored = string | number | CustomFieldValue | null | undefined;

/** Whether a field of the section has a value. 0 is one: it is the age of newborns. */
export function isFilled(form: ServiceRequestFormData, section: OrderFormSectionKey): boolean {
  const values = form[section] as Partial<Record<string, Stored>> | null | undefined;
  return requestFieldsOf(section).some(({ key, kind }) => {
    const stored = values?.[key];
    const value = typeof stored === 'object' ? stored?.value : stored;
    // A country code alone is no phone number.
    return kind !== 'dialCode' && (Boolean(value) || value === 0);
  });
}

/** The sections of a request that have something to show. */
export function filledSections({
  formDataObj,
  startDate,
  facilityLocation,
}: ServiceRequest): ReadonlySet<OrderFormSectionKey> {
  const form = formDataObj ?? {};
  const { appointmentDetail: appointment, orderingFacility: facility } = form;
  const { beforeAfterDate, beforeAfterTime, timeSlotAvailability, urgent } = appointment ?? {};
  // Only old requests have these fields.
  const { preferredDate1, preferredTime1, preferredDate2, preferredTime2 } = facility ?? {};
  const isShown = (section: OrderFormSectionKey): boolean => {
    // Notes alone make no appointment.
    if (section === 'appointmentDetail') {
      const values = [startDate, beforeAfterDate, beforeAfterTime, timeSlotAvailability, urgent];
      return Boolean(appointment) && values.some(Boolean);
    }
    // A request has a place even if its order form does not ask for the facility.
    const others = [preferredDate1, preferredTime1, preferredDate2, preferredTime2, facilityLocation?.address];
    return isFilled(form, section) || (section === 'orderingFacility' && others.some(Boolean));
  };
  return new Set(ORDER_FORM_SECTIONS.map(({ key }) => key).filter(isShown));
}
