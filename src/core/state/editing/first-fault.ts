import { afterNextRender, type Injector } from '@angular/core';

/** A field of the kit, as far as a fault needs it. */
interface MarkedField extends HTMLElement {
  label?: string;
  value?: unknown;
  /** Missing in elements that cannot show a fault. */
  error?: boolean;
  errorMessage?: string | null;
}

export interface FirstFault {
  /** Undefined if the page does not show the field. */
  readonly field: MarkedField | undefined;
  readonly text: string;
}

/**
 * Finds the visible field by `data-field` or by id. Looking only at visible elements avoids others with the same id,
 * such as those of the frame.
 */
function fieldOf(key: string): MarkedField | undefined {
  const name = CSS.escape(key);
  const find = (selector: string): MarkedField | undefined =>
    [...document.querySelectorAll<MarkedField>(selector)].find(
      (field) => field.getClientRects().length || field.closest('vx-accordion:not([expanded])'),
    );
  return find(`[data-field="${name}"]`) ?? find(`#${name}`);
}

/** `data-name` replaces a label that is an instruction and no name. */
function textOf({ label, value, dataset }: MarkedField, fault: string): string {
  const name = dataset['name'] ?? label;
  if (!name) return fault;
  return typeof value === 'string' && !value.trim() ? `${name} is missing` : `${name}: ${fault}`;
}

/** The fault of the topmost field on the page; one without a field only if there is no other. */
export function firstFault(faults: ReadonlyMap<string, string>): FirstFault | undefined {
  const [first] = [...faults]
    .flatMap(([key, fault]) => {
      const field = fieldOf(key);
      return field ? [{ field, text: textOf(field, fault) }] : [];
    })
    .sort((a, b) => (a.field.compareDocumentPosition(b.field) & Node.DOCUMENT_POSITION_FOLLOWING ? -1 : 1));
  const [unseen] = faults.values();
  return first ?? (unseen === undefined ? undefined : { field: undefined, text: unseen });
}

/**
 * Whether the field shows a fault, or its page tells it, which `data-told` says. If the page has not marked the field, it is
 * marked here until its value changes.
 */
function shows(field: MarkedField, text: string): boolean {
  if (field.error || 'told' in field.dataset || field.querySelector('[error]')) return true;
  if (!('error' in field && 'errorMessage' in field)) return false;
  const { errorMessage } = field;
  Object.assign(field, { error: true, errorMessage: text });
  field.addEventListener('value-changed', () => Object.assign(field, { error: false, errorMessage }), { once: true });
  return true;
}

/** Waits until the faults show, then leads the user to the first. A fault that no field can show is told as a text. */
export function leadToFirst(
  faults: ReadonlyMap<string, string>,
  injector: Injector,
  tell: (text: string) => void,
): void {
  const lead = (): void => {
    const first = firstFault(faults);
    if (first?.field) leadTo(first.field);
    if (first && !(first.field && shows(first.field, first.text))) tell(first.text);
  };
  afterNextRender(lead, { injector });
}

/** Scrolls to a field and puts the focus into it, or on its first button. */
export function leadTo(field: HTMLElement): void {
  const closed = field.closest<HTMLElement & { expanded?: boolean }>('vx-accordion:not([expanded])');
  if (closed) closed.expanded = true;
  const first =
    field.querySelector<HTMLElement>('[error]') ??
    field.querySelector<HTMLElement>(
      'button, input, vx-button, vx-icon[button], vx-checkbox, vx-radio-button, vx-search, vx-timepicker',
    );
  // A long list says at its head what is wrong with it.
  const isLong = field.offsetHeight > innerHeight / 2;
  ((isLong && first) || field).scrollIntoView({ block: 'center' });
  field.focus({ preventScroll: true });
  if (!field.contains(document.activeElement)) first?.focus({ preventScroll: true });
}
