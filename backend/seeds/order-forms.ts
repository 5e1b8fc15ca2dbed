import {
  fieldsOf,
  type EscalationLevel,
  type OrderFormConfig,
  type OrderFormField,
  type OrderFormSectionKey,
  type OrderFormSections,
  type ServiceRequestDurationType,
} from '../../src/core/records/order-forms.ts';
import { buildProcedureHierarchy } from '../../src/core/records/procedures.ts';
import { orderFormsOf } from '../families/order-forms/forms.ts';
import type { StoredProcedure } from '../families/procedures/tree.ts';
import { procedureBased } from '../families/service-requests/requests.ts';
import { usersOf } from '../families/users/people.ts';
import type { Store } from '../store.ts';
import { moment } from './dates.ts';
import { orderFormTemplate } from './order-form-template.ts';
import { addressOf, requestersIn } from './people.ts';
import { facilityAt, placeNamed } from './places.ts';
import { below, seededProcedure } from './procedures.ts';
import { tagsNamed } from './tags.ts';

const shiftBased: ServiceRequestDurationType = { procedureBasedRequest: false, shiftBasedRequest: true };
const both: ServiceRequestDurationType = { procedureBasedRequest: true, shiftBasedRequest: true };

interface Form {
  name: string;
  procedures: StoredProcedure[];
  duration?: ServiceRequestDurationType | null;
  /** In miles. If missing, an administrator assigns the requests. */
  proximity?: number;
  /** The waiting times of the escalation levels. They notify Ada Quinn, Leo Brandt and Amir Vance, in this order. */
  levels?: string[];
  retry?: boolean;
  tags?: string[];
  place?: string;
  /** "everybody" excludes users who have not enrolled, and Ravi Menon, who has no records at all. */
  requesters?: 'everybody' | string[];
  /** Made before all others. */
  isOld?: boolean;
  change?: (sections: OrderFormSections) => void;
}

function switchOn(sections: OrderFormSections, ...keys: OrderFormSectionKey[]): void {
  for (const key of keys) {
    const section = sections[key]!;
    section.sectionConfig.isActive = true;
    for (const [, field] of fieldsOf(section)) Object.assign(field, { isActive: true, isEditable: true });
  }
}

/** A field with a value from the form. */
const given = (value: string, isEditable: boolean): Partial<OrderFormField> => ({
  isPrefilled: true,
  isEditable,
  value,
});
const custom = (label: string): Partial<OrderFormField> => ({ isActive: true, isEditable: true, fieldName: label });

const imaging = below('Imaging');
const nursing = below('Nursing');

const forms: Form[] = [
  {
    name: 'Imaging on call',
    procedures: [...imaging, ...nursing],
    proximity: 50,
    levels: ['24:00', '48:00'],
    tags: ['Wheelchair access'],
    requesters: 'everybody',
    change: (sections) => {
      switchOn(sections, 'patientRequirements', 'specialistInformation', 'customFields');
      Object.assign(sections.customFields!.field1!, custom('Room'));
      Object.assign(sections.customFields!.field2!, custom('Cost centre'));
      Object.assign(sections.customFields!.field3!, custom('Approved by'));
    },
  },
  {
    name: 'Urgent imaging',
    procedures: imaging,
    proximity: 50,
    levels: ['00:10', '00:30', '96:00'],
    retry: true,
    tags: ['Radiation badge'],
  },
  { name: 'Flexible care', procedures: nursing, proximity: 100, duration: both, tags: ['Infection control'] },
  { name: 'Nursing shift', procedures: nursing, duration: shiftBased, place: 'Hudson Care Center' },
  {
    name: 'Old intake',
    procedures: below('CT', 'Physiotherapy'),
    duration: null,
    change: ({ appointmentDetail }) => {
      for (const key of Object.keys(appointmentDetail!)) {
        if (key.startsWith('shiftBased')) delete appointmentDetail![key as 'shiftBasedStartDate'];
      }
    },
  },
  {
    name: 'Prefilled clinic',
    procedures: below('Ultrasound', 'X-Ray'),
    duration: both,
    place: 'Thames Surgery',
    change: (sections) => {
      const { orderingFacility, appointmentDetail, customFields } = sections;
      Object.assign(orderingFacility!.city!, given('London', false));
      Object.assign(orderingFacility!.phoneNumber!, given('2079460100', true));
      Object.assign(orderingFacility!.countryCode!, given('+44', true));
      Object.assign(appointmentDetail!.additionalNotes!, given('Ring at the back door', false));
      customFields!.sectionConfig.isActive = true;
      Object.assign(customFields!.field1!, custom('Room'));
      Object.assign(customFields!.field2!, custom('Gate code'));
    },
  },
  {
    name: 'All procedures',
    procedures: below('Imaging', 'Nursing', 'Physiotherapy', 'Laboratory').filter(({ name }) => name !== 'Swab'),
    proximity: 5000,
    requesters: 'everybody',
  },
  { name: 'Invited only', procedures: nursing, requesters: ['Ines Lopez'] },
  { name: 'Swab collection', procedures: [seededProcedure('Swab')] },
];

/** Where each ward is, and what it orders. */
const wards: Record<string, [place: string, ...procedures: string[]]> = {
  Cardiology: ['Elbe Day Hospital', 'Ultrasound', 'Infusion'],
  Neurology: ['Lake Shore Imaging', 'CT', 'MRI'],
  Oncology: ['Bay Health Point', 'Infusion', 'Wound care'],
  Orthopaedics: ['Ganga Diagnostics', 'X-Ray', 'Physiotherapy'],
  Paediatrics: ['Elbe Day Hospital', 'Ultrasound', 'Wound care'],
  Geriatrics: ['Lake Shore Imaging', 'Ultrasound', 'X-Ray'],
  Surgery: ['Bay Health Point', 'Wound care', 'Infusion'],
  Dialysis: ['Ganga Diagnostics', 'Infusion'],
  Maternity: ['Elbe Day Hospital', 'Ultrasound', 'Wound care'],
  Rehabilitation: ['Westend Day Clinic', 'Physiotherapy'],
  Dermatology: ['Bay Health Point', 'Wound care'],
  Urology: ['Ganga Diagnostics', 'Ultrasound'],
  Radiology: ['Elbe Day Hospital', 'CT', 'MRI', 'X-Ray'],
  Psychiatry: ['Lake Shore Imaging', 'Infusion', 'Physiotherapy'],
  Hospice: ['Bay Health Point', 'Wound care', 'Infusion'],
  Emergency: ['Ganga Diagnostics', 'X-Ray', 'Wound care'],
  Rheumatology: ['Elbe Day Hospital', 'X-Ray', 'Physiotherapy'],
  Endocrinology: ['Westend Day Clinic', 'Ultrasound', 'X-Ray'],
  Pulmonology: ['Havel Imaging Center', 'X-Ray', 'Infusion'],
  Gastroenterology: ['Ganga Diagnostics', 'Ultrasound', 'X-Ray'],
};

/** Ordinary forms, so that the list has a second page. The oldest fill it, and Rita Song does not use them. */
const wardForms = Object.entries(wards).map(([ward, [place, ...procedures]], i): Form => {
  const old = { isOld: true, requesters: ['Otto Klein', ...requestersIn(placeNamed(place).town)] };
  return { name: `${ward} ward`, procedures: below(...procedures), place, ...(i < 17 && old) };
});

function sectionsOf({ place = 'Northfield Clinic Berlin', change }: Form): OrderFormSections {
  const sections = orderFormTemplate();
  sections.orderingFacility!.facility!.value = place;
  sections.orderingFacility!.address!.value = placeNamed(place).address;
  change?.(sections);
  return sections;
}

function configOf(store: Store, { proximity, levels = [], retry = false, duration }: Form): OrderFormConfig {
  const serviceRequestDurationType = duration === undefined ? procedureBased : duration;
  if (!proximity) return { assignAutomatically: false, publishType: 'None', proximity: 0, serviceRequestDurationType };
  const escalationLevels = levels.map((waitingTime, i): EscalationLevel => {
    const id = addressOf(['Ada Quinn', 'Leo Brandt', 'Amir Vance'][i]!);
    const { firstName, lastName, countryCode, contactNumber } = usersOf(store).get('Northfield', id)!;
    return { firstName, lastName, emaildId: id, countryCode, contactNumber, waitingTime };
  });
  return {
    assignAutomatically: true,
    publishType: 'Broadcast',
    proximity,
    escalationConfig: { retryEscalation: retry, escalationLevels },
    serviceRequestDurationType,
  };
}

function requestersOf(store: Store, organization: string, form: Form): { id: string }[] {
  const local = form.place ? requestersIn(placeNamed(form.place).town) : [];
  const { requesters = ['Rita Song', 'Otto Klein', ...local] } = form;
  if (requesters !== 'everybody') return requesters.map((name) => ({ id: addressOf(name) }));
  return usersOf(store)
    .all(organization)
    .filter((user) => user.role === 'Requester' && user.invitedStatus === 'Active' && user.firstName !== 'Ravi')
    .map(({ id }) => ({ id }));
}

export function seedOrderForms(store: Store, today: string): void {
  const put = (organization: string, form: Form, i: number) => {
    const id = `form-${form.name.toLowerCase().replaceAll(' ', '-')}`;
    orderFormsOf(store).put(organization, id, {
      id,
      name: form.name,
      creationDate: moment(today, (form.isOld ? -120 : -90) + i),
      // An order that differs from that of creation and that of the names.
      lastModified: moment(today, -1 - ((i * 7) % 31), '15:20'),
      facilityLocation: facilityAt(placeNamed(form.place ?? 'Northfield Clinic Berlin')),
      procedures: form.procedures.map(buildProcedureHierarchy),
      tags: tagsNamed(...(form.tags ?? [])),
      associatedUser: requestersOf(store, organization, form),
      sections: sectionsOf(form),
      orderFormConfig: configOf(store, form),
    });
  };
  for (const [i, form] of [...forms, ...wardForms].entries()) put('Northfield', form, i);
  for (const organization of ['Southbank', 'Harbourview']) {
    const form: Form = {
      name: 'Head scans',
      procedures: below('CT'),
      place: 'Elbe Day Hospital',
      requesters: 'everybody',
    };
    put(organization, form, 0);
  }
}
