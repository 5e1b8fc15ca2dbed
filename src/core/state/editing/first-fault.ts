import { afterNextRender, type Injector } from '@angular/core';

/** What a fault is about, as it shows on the page. */
interface MarkedField extends HTMLElement {
  label?: string;
  value?: unknown;
}

export interface FirstFault {
  /** None while the page does not show the field. */
  readonly field: HTMLElement | undefined;
  readonly text: string;
}

/** By `data-field`, or by its id: the frame around the page has ids, too. */
function fieldOf(key: string): MarkedField | undefined {
  const name = CSS.escape(key);
  const find = (selector: string): MarkedField | undefined =>
    [...document.querySelectorAll<MarkedField>(selector)].find(
      (field) => field.getClientRects().length || field.closest('vx-accordion:not([expanded])'),
    );
  return find(`[data-field="${name}"]`) ?? find(`#${name}`);
}

function textOf({ label, value }: MarkedField, fault: string): string {
  if (!label) return fault;
  return typeof value === 'string' && !value.trim() ? `${label} is missing` : `${label}: ${fault}`;
}

/** The fault that a reader of the page comes to first. */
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

/** Once the faults show, takes the user to the first; one that the page does not show is told. */
export function leadToFirst(
  faults: ReadonlyMap<string, string>,
  injector: Injector,
  tell: (text: string) => void,
): void {
  const lead = (): void => {
    const first = firstFault(faults);
    if (first?.field) leadTo(first.field);
    else if (first) tell(first.text);
  };
  afterNextRender(lead, { injector });
}

/** Brings a field into sight, and the keyboard into it or to its first button. */
function leadTo(field: HTMLElement): void {
  const closed = field.closest<HTMLElement & { expanded?: boolean }>('vx-accordion:not([expanded])');
  if (closed) closed.expanded = true;
  field.scrollIntoView({ block: 'center' });
  field.focus({ preventScroll: true });
  if (field.contains(document.activeElement)) return;
  field
    .querySelector<HTMLElement>('button, vx-button, vx-icon[button], vx-checkbox, vx-timepicker')
    ?.focus({ preventScroll: true });
}
