import type { VxButton } from '../../foundation/button/vx-button';
import type { VxIcon } from '../../foundation/icon/vx-icon';

const names = /^(back|cancel|close|no)$/i;

function nameOf(control: VxButton | VxIcon): string {
  return control.getAttribute('aria-label') ?? control.getAttribute('label') ?? '';
}

/**
 * The control by which people leave what covers the page without doing anything: "Cancel" or the like, or the only
 * button of a dialog.
 */
export function wayOut(cover: Element): HTMLElement | undefined {
  const controls = [...cover.querySelectorAll<VxButton | VxIcon>('vx-icon[button], vx-button')].filter(
    (control) => !control.disabled && control.checkVisibility({ visibilityProperty: true }),
  );
  const answers = controls.filter(({ slot }) => slot === 'footer');
  return controls.find((control) => names.test(nameOf(control))) ?? (answers.length === 1 ? answers[0] : undefined);
}
