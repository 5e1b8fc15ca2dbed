import { leadTo } from '../../state/editing/first-fault';

const dialog = 'vx-modal, vx-drawer';
/** Ranges restrict lists, and do not hold up a record beside them. */
const fields = 'vx-input-text, vx-timepicker, vx-datepicker:not([range], [disabled])';

type Tags = HTMLElementTagNameMap;
type RefusingField = Partial<
  Pick<Tags['vx-input-text'], 'excess'> &
    Pick<Tags['vx-timepicker'], 'isRefused'> &
    Pick<Tags['vx-datepicker'], 'isUnfinished'>
>;

/**
 * Leads to a field that says itself why its text cannot be stored, so that no page has to: one that is too long, or a date or
 * time that was typed but not taken. An older one, or none, would be stored in its place. Returns whether there is such a
 * field.
 */
export function leadToRefusedText(within: Element | null = null): boolean {
  const isRefused = ({ excess = 0, isRefused, isUnfinished }: RefusingField): boolean =>
    excess > 0 || Boolean(isRefused || isUnfinished);
  const field = [...document.querySelectorAll<HTMLElement>(fields)].find(
    (each) => isRefused(each as RefusingField) && each.closest(dialog) === within && each.checkVisibility(),
  );
  if (field) leadTo(field);
  return field !== undefined;
}

/** Lets a press on a button that saves lead to such a field beside it. */
export function refuseTexts(button: HTMLElement): void {
  const guard = (event: Event): void => {
    if (leadToRefusedText(button.closest(dialog))) event.stopImmediatePropagation();
  };
  // In the capture phase, to run before what the page does with the press.
  button.addEventListener('click', guard, { capture: true });
}
