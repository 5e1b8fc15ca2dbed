import { keepsPattern, withRefused } from '../core/records/app-constants';
import type { OrderFormField } from '../core/records/order-forms';
import { isTelephoneNumber, withOtherCode } from '../core/records/telephone-number';
import type { VxTooltip } from '../kit/overlays/tooltip/vx-tooltip';
import { numberFault } from '../kit/pickers/input-number/number-rules';
import { type CatalogueField, type FieldRule, orderFormSection } from './order-form-fields';

/** "read" shows a plain text, "locked" a read-only input field, "edit" one that the user can change. */
type FieldMode = 'read' | 'locked' | 'edit';

/** All that a field is drawn from. */
export interface FieldView {
  readonly field: CatalogueField;
  readonly id: string;
  readonly label: string;
  readonly mode: FieldMode;
  readonly text: string;
  readonly isRequired: boolean;
  /** A choice that can be changed, but not removed. */
  readonly isLasting?: boolean;
  readonly fault?: string;
  readonly hint?: string;
  /** How many characters can be typed. */
  readonly maxLength?: number;
  /** The place of the tooltip with the full text. Without this there is none. */
  readonly tooltip?: VxTooltip['placement'];
  /** Changed after the request was made. */
  readonly isUpdated?: boolean;
}

/**
 * How one screen shows the fields of the catalogue. `Source` is what the screen reads them from, such as an order form
 * or a request. Only the screen knows how it holds their texts.
 */
export interface FieldUse<Source> {
  id(field: CatalogueField): string;
  /** Undefined for a field that does not show. */
  mode(field: CatalogueField, source: Source): FieldMode | undefined;
  read(field: CatalogueField, source: Source): string;
  /** What the order form says about the field. */
  switches(field: CatalogueField, source: Source): OrderFormField | null | undefined;
  label?(field: CatalogueField, source: Source): string;
  /** What else shows. */
  extras?(field: CatalogueField, source: Source, text: string): Partial<FieldView>;
}

/** How one screen checks the texts that are entered. */
export interface FieldChecks<Source> extends FieldUse<Source> {
  /** The message for an empty field. Undefined if it may stay empty. */
  blank(field: CatalogueField, source: Source): string | undefined;
  /** The message for a text that breaks the field's rule. */
  broken(field: CatalogueField): string;
  /** The rule of a field, for screens that do not use the rules of the catalogue. */
  rule?(field: CatalogueField): FieldRule | undefined;
}

export function viewOf<Source>(
  use: FieldUse<Source>,
  field: CatalogueField,
  source: Source,
  fault?: string,
): FieldView | undefined {
  const mode = use.mode(field, source);
  if (!mode) return undefined;
  const text = use.read(field, source);
  return {
    field,
    id: use.id(field),
    label: use.label?.(field, source) ?? field.label,
    mode,
    text,
    isRequired: use.switches(field, source)?.isRequired ?? false,
    fault,
    ...use.extras?.(field, source, text),
  };
}

/** What is wrong with the text of a field. */
export function faultOf<Source>(use: FieldChecks<Source>, field: CatalogueField, source: Source): string | undefined {
  const text = use.read(field, source);
  const missing = text.trim() ? undefined : use.blank(field, source);
  if (missing) return missing;
  if (field.kind === 'number') return numberFault(text, 0, field.max);
  if (field.key === 'phoneNumber') {
    const code = orderFormSection(field.section).fields.find(({ kind }) => kind === 'dialCode')!;
    const countryCode = use.read(code, source);
    const isKept = !text || isTelephoneNumber(text, countryCode);
    return isKept ? undefined : withOtherCode(use.broken(field), text, countryCode);
  }
  const rule = use.rule ? use.rule(field) : field.rule;
  return keepsRule(text, rule) ? undefined : withRefused(use.broken(field), text, rule!.pattern, rule!.maxLength);
}

/** Whether a text follows a rule. An empty text always does. */
export function keepsRule(text: string, rule: FieldRule | undefined): boolean {
  if (!text || !rule) return true;
  const { pattern, maxLength = Infinity } = rule;
  return text.length <= maxLength && keepsPattern(text, pattern);
}
