import type { VxMenuItem } from './vx-menu-item';

const lists = new WeakSet<Element>();

/** The entry that Tab leads to: the one that has the focus, else the chosen one, else the one that was it before. */
function keepOne(list: Element): void {
  const items = [...list.children].filter(
    (item): item is VxMenuItem => item.localName === 'vx-menu-item' && !item.hasAttribute('disabled'),
  );
  const stop =
    items.find((item) => item.matches(':focus')) ??
    items.find((item) => item.active) ??
    items.find((item) => item.tabIndex === 0) ??
    items[0];
  for (const item of items) {
    const index = item === stop ? '0' : '-1';
    if (item.tabindex !== index) item.tabindex = index;
  }
}

/** Makes a list box of the page one stop of the Tab key, however many entries it has; arrows lead from one to the next. */
export function makeOneStop(list: Element): void {
  if (lists.has(list)) return;
  lists.add(list);
  const keep = (): void => keepOne(list);
  list.addEventListener('focusin', keep);
  new MutationObserver(keep).observe(list, {
    attributeFilter: ['active', 'disabled'],
    childList: true,
    subtree: true,
  });
  queueMicrotask(keep);
}
