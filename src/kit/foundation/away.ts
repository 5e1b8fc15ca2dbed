/** What had the focus when the user went to another window, as long as nothing else in the page takes it. */
let part: Element | undefined;

function hasFocus(element: Element): boolean {
  return (element.getRootNode() as Document | ShadowRoot).activeElement === element;
}

function lose(event: Event): void {
  const [origin] = event.composedPath() as [Element];
  part = hasFocus(origin) ? origin : undefined;
  if (!part) return;
  event.stopImmediatePropagation();
  window.addEventListener('focus', comeBack, { once: true });
}

function regain(event: Event): void {
  if (event.composedPath()[0] === part) event.stopImmediatePropagation();
}

/**
 * In Firefox the press that brings the window back can come before the window knows of it. If that press leaves the field,
 * the field is not told, and what was typed there would not be stored.
 */
function comeBack(): void {
  const left = part;
  if (!left?.isConnected || hasFocus(left)) return;
  const init = { composed: true, relatedTarget: document.activeElement };
  left.dispatchEvent(new FocusEvent('blur', init));
  left.dispatchEvent(new FocusEvent('focusout', { ...init, bubbles: true }));
}

/**
 * Lets a field wait for a user who looks something up in another window. The browser tells of that as if the field had been
 * left and entered anew, though the text goes on where it was: nobody hears of it.
 */
export function waitWhileAway(field: HTMLElement): void {
  for (const type of ['blur', 'focusout']) field.addEventListener(type, lose, true);
  for (const type of ['focus', 'focusin']) field.addEventListener(type, regain, true);
}
