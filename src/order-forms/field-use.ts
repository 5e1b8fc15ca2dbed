import { keepsPattern } from '../core/records/app-constants';
import type { OrderFormField } from '../core/records/order-forms';
import type { VxTooltip } from '../kit/overlays/tooltip/vx-tooltip';
import type { CatalogueField, FieldRule } from './order-form-fields';

/** Told as a text; as the element in which it would be entered, but closed to the user; or open. */
type FieldMode = 'read' | 'locked' | 'edit';

/** All that a field is drawn from. */
export interface FieldView {
  readonly field: CatalogueField;
  readonly id: string;
  readonly label: string;
  readonly mode: FieldMode;
  readonly text: string;
  readonly isRequired: boolean;
  readonly fault?: string;
  readonly hint?: string;
  /** How many characters can be typed. */
  readonly maxLength?: number;
  /** A choice that can be taken back. */
  readonly isClearable?: boolean;
  /** Where the tooltip stands that tells a text whole; without it there is none. */
  readonly tooltip?: VxTooltip['placement'];
  /** Changed after the request was made. */
  readonly isUpdated?: boolean;
}

/**
 * How one screen shows the fields of the catalogue. The source, an order form or a request with whatever else decides about
 * its fields, is the screen's own affair, and so is how it holds a text.
 */
export interface FieldUse<Source> {
  id(field: CatalogueField): string;
  /** Nothing for a field that does not show. */
  mode(field: CatalogueField, source: Source): FieldMode | undefined;
  read(field: CatalogueField, source: Source): string;
  /** What the order form says about the field. */
  switches(field: CatalogueField, source: Source): OrderFormField | null | undefined;
  label?(field: CatalogueField, source: Source): string;
  /** What else shows. */
  extras?(field: CatalogueField, source: Source, text: string): Partial<FieldView>;
}

/** What one screen asks of the texts that are entered. */
export interface FieldChecks<Source> extends FieldUse<Source> {
  /** What is said of a field without a text; nothing where it may be left blank. */
  blank(field: CatalogueField, source: Source): string | undefined;
  /** What is said of a text that breaks the rule of its field. */
  broken(field: CatalogueField): string;
  /** Where it is not the catalogue's. */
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
  return keepsRule(text, use.rule ? use.rule(field) : field.rule) ? undefined : use.broken(field);
}

/** An empty text keeps every rule, and every text the absence of one. */
export function keepsRule(text: string, rule: FieldRule | undefined): boolean {
  if (!text || !rule) return true;
  const { pattern, maxLength = Infinity } = rule;
  return text.length <= maxLength && keepsPattern(text, pattern);
}
