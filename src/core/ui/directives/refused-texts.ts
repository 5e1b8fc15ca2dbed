import { leadTo } from '../../state/editing/first-fault';

const dialog = 'vx-modal, vx-drawer';

/**
 * Leads to a field that says itself why its text cannot be stored, so that no page has to: one that is too long, or a time
 * that was typed but not taken. An older one would be stored in its place. Returns whether there is such a field.
 */
export function leadToRefusedText(within: Element | null = null): boolean {
  const isRefused = (field: Element): boolean =>
    field.matches('vx-input-text')
      ? (field as HTMLElementTagNameMap['vx-input-text']).excess > 0
      : (field as HTMLElementTagNameMap['vx-timepicker']).isRefused;
  const field = [...document.querySelectorAll<HTMLElement>('vx-input-text, vx-timepicker')].find(
    (each) => isRefused(each) && each.closest(dialog) === within && each.checkVisibility(),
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
