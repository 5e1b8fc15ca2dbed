import { leadTo } from '../../state/editing/first-fault';

const dialog = 'vx-modal, vx-drawer';

/**
 * Lets a press on a button that saves lead to a text field beside it, as long as the text pasted there is too long. The
 * fields say so themselves, so no page has to.
 */
export function refuseLongTexts(button: HTMLElement): void {
  const guard = (event: Event): void => {
    const field = [...document.querySelectorAll('vx-input-text')].find(
      (each) => each.excess && each.closest(dialog) === button.closest(dialog) && each.checkVisibility(),
    );
    if (!field) return;
    event.stopImmediatePropagation();
    leadTo(field);
  };
  // In the capture phase, to run before what the page does with the press.
  button.addEventListener('click', guard, { capture: true });
}
