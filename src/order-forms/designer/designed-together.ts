import { fieldsOf, type OrderFormSection } from '../../core/records/order-forms';
import { type Conflict, conflictText, type MergeRules } from '../../core/state/editing/merge';
import { ORDER_FORM_SECTIONS } from '../order-form-fields';
import { type DesignedForm, designedForm, type FormRecord } from './designed-form';

/** What the merge has to know of a form that two people are designing. */
export const designRules: MergeRules = {
  // Levels escalate one after the other, and one of the duration types is always on.
  whole: ['levels', 'durationType'],
  // The switches of one field depend on one another, and its text on them.
  together: [['isActive', 'isRequired', 'isPrefilled', 'isEditable', 'value']],
  // Without it there is neither proximity nor escalation path, whoever has just entered them.
  told: ['isAutomatic'],
};

const hasFields = (section: OrderFormSection) => fieldsOf(section).some(([, { isActive }]) => isActive);

/** A section is in the form as long as one of its fields is, whichever of the two has switched them. */
export function settleDesign({ sections }: DesignedForm, stored: FormRecord): void {
  const before = designedForm(stored).sections;
  for (const [key, section] of Object.entries(sections)) {
    const known = before[key as keyof typeof before];
    if (known?.sectionConfig.isActive === (known && hasFields(known)))
      section.sectionConfig.isActive = hasFields(section);
  }
}

/** "/sections/patientInformation/age/isRequired" */
function fieldAt(path: string) {
  const [, , section, key] = path.split('/');
  return ORDER_FORM_SECTIONS.find((each) => each.key === section)?.fields.find((field) => field.key === key);
}

/** The element that shows what somebody else has changed. */
export function designFieldOf({ path }: Conflict): string | undefined {
  const field = fieldAt(path);
  return field ? `${field.section}-${field.key}` : path === '/name' ? 'formName' : undefined;
}

export function tellDesign(conflict: Conflict): string | undefined {
  const { path, now } = conflict;
  const field = fieldAt(path);
  if (field) return `Meanwhile the field "${field.label}" was changed.`;
  if (path === '/isAutomatic') return conflictText({ path, now: now ? 'Automatic' : 'Manual' }, 'assignment type');
  return path === '/escalation/levels' ? conflictText(conflict, 'escalation path') : undefined;
}
