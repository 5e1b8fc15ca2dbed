import { AppConstants } from '../../core/records/app-constants';
import { numberFault } from '../../kit/pickers/input-number/number-rules';
import { type FieldChecks, faultOf, keepsRule } from '../field-use';
import { ORDER_FORM_SECTIONS, ownLabel } from '../order-form-fields';
import { givenText } from '../../core/records/order-forms';
import type { DesignedForm } from './designed-form';

/** What the fields of a form in the designer depend on. */
interface DesignSource {
  readonly form: DesignedForm;
  readonly hasDialCodes: boolean;
}

/** The fields of an order form as its requesters will see them. Those that the form prefills are filled in here. */
export const designerFields: FieldChecks<DesignSource> = {
  id: ({ section, key }) => `${section}-${key}`,
  mode(field, source) {
    const switches = designerFields.switches(field, source);
    if (field.duration || !switches?.isActive || (field.kind === 'dialCode' && !source.hasDialCodes)) return undefined;
    return switches.isPrefilled ? 'edit' : 'locked';
  },
  read(field, source) {
    const isAddress = designerFields.id(field) === 'orderingFacility-address';
    if (!isAddress && !designerFields.switches(field, source)?.isPrefilled) return '';
    return givenText(source.form.sections[field.section]?.[field.key]);
  },
  // The country code has the switches of the phone number.
  switches: ({ section, key, kind }, { form }) => form.sections[section]?.[kind === 'dialCode' ? 'phoneNumber' : key],
  label: (field, source) => ownLabel(field, designerFields.switches(field, source)),
  extras(field, { form }, text) {
    const zone = form.facilityLocation?.timeZoneInfo?.displayName;
    const isAddress = designerFields.id(field) === 'orderingFacility-address';
    return isAddress && text && zone ? { hint: `Facility Time Zone: ${zone}` } : {};
  },
  blank: (field, source) =>
    designerFields.switches(field, source)?.isPrefilled ? 'This field needs to be prefilled' : undefined,
  broken: ({ message = '', editMessage = message }) => editMessage,
};

/** What is wrong with a form, by the ids of the elements that show it. */
export function designFaults(source: DesignSource): Map<string, string> {
  const { form } = source;
  const faults = new Map<string, string>();
  if (!form.name.trim() || !keepsRule(form.name.trim(), { pattern: AppConstants.OrderFormNameRegex })) {
    faults.set(
      'formName',
      "Please enter a valid form name. Max 100 characters and following special characters are allowed-'.,$:+",
    );
  }
  if (form.isAutomatic && (!form.proximity.trim() || numberFault(form.proximity, 0.1, 5000))) {
    faults.set('proximity', 'Enter a valid proximity');
  }
  if (!form.procedures?.length) faults.set('procedures', 'At least one procedure has to be linked');
  for (const field of ORDER_FORM_SECTIONS.flatMap(({ fields }) => fields)) {
    if (!form.sections[field.section]?.sectionConfig.isActive || !designerFields.mode(field, source)) continue;
    const id = designerFields.id(field);
    // The rule is only for typed addresses, not for those from the map.
    const text = designerFields.read(field, source);
    if (id === 'orderingFacility-address' && text && text === form.facilityLocation?.address) continue;
    const fault = faultOf(designerFields, field, source);
    if (fault) faults.set(id, fault);
  }
  // Every request needs the facility's address, even if the field is switched off.
  const address = 'orderingFacility-address';
  if (!givenText(form.sections.orderingFacility?.address).trim() && !faults.has(address)) {
    faults.set(address, 'Choose the address of the facility on the map');
  }
  return faults;
}
