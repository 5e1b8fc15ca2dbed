import { fieldsOf, isEditable, type OrderForm, type OrderFormField } from '../../core/records/order-forms';
import { conflictText } from '../../core/state/editing/merge';
import type { FieldView } from '../../order-forms/field-use';
import { configuredValues, type SectionValues } from './creation-record';

/**
 * The values for the present version of an order form that has changed while it was filled in: what the user has entered
 * stays where it can still be entered.
 */
export function renewedValues(values: SectionValues, before: OrderForm, now: OrderForm): SectionValues {
  type Texts = Record<string, string | undefined>;
  const given = configuredValues(before);
  const renewed = configuredValues(now);
  for (const [section, texts] of Object.entries(renewed) as [keyof SectionValues, Texts][]) {
    const fields = new Map<string, OrderFormField>(fieldsOf(now.sections[section]!));
    for (const [key, text] of Object.entries((values[section] ?? {}) as Texts)) {
      const isEntered = text !== (given[section] as Texts | undefined)?.[key];
      const field = fields.get(key);
      if (isEntered && field?.isActive && isEditable(field)) texts[key] = text;
    }
  }
  return renewed;
}

/** Tells the user which fields differ. Nobody misses one that was empty. */
export function tellFields(before: readonly FieldView[], now: readonly FieldView[]): string[] {
  const old = new Map(before.map((view) => [view.id, view]));
  const left = new Set(now.map(({ id }) => id));
  const gone = before.filter(({ id, text }) => text && !left.has(id)).map((view) => ({ ...view, text: '' }));
  const changed = now.filter(({ id, text }) => old.has(id) && old.get(id)!.text !== text);
  const added = now.filter(({ id }) => !old.has(id));
  return [
    ...[...changed, ...gone].map(({ label, text }) => conflictText({ path: '', now: text }, label.toLowerCase())),
    ...added.map(({ label }) => `Meanwhile the ${label.toLowerCase()} was added.`),
  ];
}
