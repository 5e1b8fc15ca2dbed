import type { OrderFormSection } from '../core/records/order-forms';
import { appointmentPairs } from './appointment-rules';
import { orderFormSection } from './order-form-fields';

const catalogue = orderFormSection('appointmentDetail').fields;

/** The dates and times that an order form asks for. Those of a shift stand below "From" and "To". */
export function appointmentRows(isShift: boolean, section: OrderFormSection | undefined) {
  return appointmentPairs(isShift).map((pair, index) => ({
    heading: isShift ? ['From', 'To'][index] : '',
    fields: pair.flatMap((key) => {
      const { label, kind } = catalogue.find((field) => field.key === key)!;
      const config = section?.[key];
      return config?.isActive ? [{ key, label, isTime: kind === 'time', isRequired: config.isRequired }] : [];
    }),
  }));
}
