import { Component, computed, input } from '@angular/core';
import type { CustomFieldValue, ServiceRequestFormData } from '../core/records/service-requests';
import { UiKitModule } from '../kit/angular';
import { ReadFieldComponent } from '../core/ui/read-field';

interface Field {
  key: string;
  label: string;
  id?: string;
  /** Whatever its length, or only when it is long. */
  tooltip?: 'always' | 'long';
  /** Does not open its section by itself. */
  isMinor?: boolean;
}

interface Section {
  key: Exclude<keyof ServiceRequestFormData, 'appointmentDetail'>;
  title: string;
  id?: string;
  gridId?: string;
  isSecondary?: boolean;
  fields: Field[];
}

const long = (key: string, label: string, id: string): Field => ({ key, label, id, tooltip: 'long' });
const always = (key: string, label: string, id: string): Field => ({ key, label, id, tooltip: 'always' });
const minor = (key: string, label: string, rest?: Partial<Field>): Field => ({ key, label, isMinor: true, ...rest });

const sections: Section[] = [
  {
    key: 'orderingFacility',
    title: 'Ordering Facility',
    id: 'orderingFacilityId',
    fields: [
      minor('PreferredDate1', 'Preferred Date 1'),
      minor('PreferredTime1', 'Preferred Time 1'),
      minor('PreferredDate2', 'Preferred Date 2'),
      minor('PreferredTime2', 'Preferred Time 2'),
      always('facility', 'Facility', 'facility-1'),
      always('address', 'Address', 'address-1'),
      long('city', 'City', 'order-facility-city'),
      long('contactPerson', 'Contact Person', 'order-facility-contact-person'),
      minor('countryCode', 'Country Code', { id: 'order-facility-country-code', tooltip: 'long' }),
      long('phoneNumber', 'Phone Number', 'order-facility-phone-number'),
      long('email', 'Email', 'order-facility-email'),
      long('language', 'Language', 'order-facility-language'),
    ],
  },
  {
    key: 'patientInformation',
    title: 'Patient Information',
    id: 'patientInfoTitle',
    gridId: 'patientInfoValue',
    fields: [
      long('patientName', 'Patient Name', 'patient-patient-name'),
      { key: 'age', label: 'Age' },
      { key: 'weight', label: 'Weight' },
      always('address', 'Address', 'patient-address'),
      long('city', 'City', 'patient-patient-city'),
      { key: 'gender', label: 'Gender' },
      minor('countryCode', 'Country Code'),
      long('phoneNumber', 'Phone Number', 'patient-patient-phone-number'),
      long('email', 'Email', 'patient-email'),
      long('language', 'Language', 'patient-language'),
      long('patientID', 'PatientID', 'patient-patientID'),
    ],
  },
  {
    key: 'patientRequirements',
    title: 'Patient Requirements',
    isSecondary: true,
    fields: [
      long('drivingLicense', 'Driving License', 'patient-driving-license'),
      long('nationalIDCard', 'National ID Card', 'patient-national-IDCard'),
      long('healthInsurance', 'Health Insurance', 'patient-health-insurance'),
    ],
  },
  {
    key: 'specialistInformation',
    title: 'Specialist Information',
    fields: [
      long('referringPhysicianName', 'Referring Physician Name', 'specialist-physician-name'),
      always('address', 'Address', 'specialist-address'),
      long('city', 'City', 'specialist-city'),
      minor('countryCode', 'Country Code'),
      long('phoneNumber', 'Phone Number', 'specialist-phone'),
      long('email', 'Email', 'specialist-email'),
      always('specialistNotes', 'Specialist Notes', 'specialist-notes'),
    ],
  },
  {
    key: 'customFields',
    title: 'Other Details',
    id: 'otherDetailsId',
    gridId: 'customFieldsId',
    fields: [
      always('field1', '', 'field-1'),
      always('field2', '', 'field-2'),
      always('field3', '', 'field-3'),
      always('healthSpecialistMessaging', 'Health Specialist Messaging', 'health-specialist'),
    ],
  },
];

type Stored = string | number | null | undefined | CustomFieldValue;

const longest = 20;

/** What a request's form holds, section by section: a section with something to tell, and of it the fields with a value. */
export function shownSections(form: ServiceRequestFormData | null | undefined) {
  return sections.flatMap(({ fields, ...section }) => {
    const values = form?.[section.key] as Record<string, Stored> | null | undefined;
    const shown = fields.flatMap((field) => {
      const stored = values?.[field.key];
      // Custom fields have a label of their own.
      const { value, label } = typeof stored === 'object' && stored ? stored : { value: stored, label: field.label };
      const text = String(value ?? '');
      const hasTooltip = field.tooltip === 'always' || (field.tooltip === 'long' && text.length > longest);
      return text ? [{ ...field, label, text, hasTooltip }] : [];
    });
    return shown.some(({ isMinor }) => !isMinor) ? [{ ...section, fields: shown }] : [];
  });
}

/** What the requester entered, read only. */
@Component({
  selector: 'app-request-sections',
  imports: [ReadFieldComponent, UiKitModule],
  template: `
    @for (section of sections(); track section.key) {
      @if ($first) {
        <vx-divider spacing="l" />
      }
      <vx-grid fitContent spacing="l" [attr.id]="section.gridId">
        <vx-text
          columns="12"
          role="heading"
          aria-level="2"
          [attr.id]="section.id"
          [size]="section.isSecondary ? 'title-2' : 'header-2'"
          [color]="section.isSecondary ? 'secondary' : 'primary'"
          >{{ section.title }}</vx-text
        >
        @for (field of section.fields; track field.key) {
          <app-read-field
            columns="4"
            col-m="6"
            col-s="12"
            [fieldId]="field.id"
            [label]="field.label"
            [value]="field.text"
            [textarea]="section.key === 'customFields'"
            [tooltip]="field.hasTooltip ? 'top' : undefined"
          />
        }
      </vx-grid>
    }
  `,
  styles: `
    vx-grid ~ vx-grid {
      padding-top: 1.25rem;
    }
    /* The fields begin with room for their labels. */
    [role='heading'] {
      margin-bottom: -0.25rem;
    }
  `,
})
export class RequestSectionsComponent {
  readonly formData = input<ServiceRequestFormData | null>();
  protected readonly sections = computed(() => shownSections(this.formData()));
}
