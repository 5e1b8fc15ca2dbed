import { html, nothing } from 'lit';

export type MessageType = 'error' | 'alert' | 'warning' | 'confirmation' | 'success';

const icons: Readonly<Record<MessageType, string>> = {
  error: 'error',
  alert: 'warning',
  warning: 'warning',
  confirmation: 'success',
  success: 'success',
};

/** The icon before the title of a message; a type of another name has none. */
export function typeIcon(type: string | undefined): unknown {
  const icon = icons[type as MessageType];
  return icon ? html`<vx-icon icon=${icon} size="s"></vx-icon>` : nothing;
}

/** Names a dialog after its label for screen readers, unless the page has given it another name. */
export function nameAfter(dialog: Element, label: string | undefined, previous: string | undefined): void {
  const name = dialog.getAttribute('aria-label');
  if (name !== null && name !== previous) return;
  if (label) dialog.setAttribute('aria-label', label);
  else dialog.removeAttribute('aria-label');
}

const plain = 'div, p, span, b, br, vx-text';

/** The text that the body of a dialog begins with, up to its first field, table or list. */
function openingText(dialog: Element): string {
  const texts: string[] = [];
  for (const node of dialog.childNodes) {
    if (node instanceof Text) texts.push(node.data);
    if (!(node instanceof Element) || node.slot) continue;
    if ([node, ...node.querySelectorAll('*')].some((part) => !part.matches(plain))) break;
    texts.push(node.matches('div, p, br') ? ` ${node.textContent} ` : node.textContent);
  }
  return texts.join('').replace(/\s+/g, ' ').trim();
}

/** Lets screen readers read a question together with the name of its dialog, not only its buttons. */
export function describeByText(dialog: Element): void {
  const text = openingText(dialog);
  if (text) dialog.setAttribute('aria-description', text);
  else dialog.removeAttribute('aria-description');
}

/** A body that holds nothing but menu items is a menu. */
export function bodyRole(panel: Element): string | typeof nothing {
  const content = [...panel.children].filter(({ slot }) => !slot);
  return content.length && content.every(({ localName }) => localName === 'vx-menu-item') ? 'menu' : nothing;
}

/**
 * The role of a menu item, which depends on the element around it. In a menu, of the kit or of the page, it is an entry
 * that can be pressed.
 */
export function entryRole(around: Element | null): 'menuitem' | 'option' | 'listitem' {
  if (around?.role === 'listbox') return 'option';
  const isPanel = around?.localName === 'vx-popover' || around?.localName === 'vx-drawer';
  const isMenu = isPanel ? bodyRole(around) === 'menu' : ['menu', 'menuitem'].includes(around?.role ?? '');
  return isMenu ? 'menuitem' : 'listitem';
}

function swallow(event: Event): void {
  event.preventDefault();
  event.stopPropagation();
}

/** What `shieldStyles` draw over something that opens: a press on it does nothing, nor does it count as one beside. */
export const shield = html`<div class="shield" @mousedown=${swallow} @click=${swallow} @dblclick=${swallow}></div>`;
