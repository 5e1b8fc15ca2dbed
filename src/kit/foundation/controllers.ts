import type { LitElement, ReactiveController } from 'lit';

function isContent(node: Node): boolean {
  if (node instanceof HTMLSlotElement) return node.assignedNodes({ flatten: true }).some(isContent);
  return node instanceof Element || (node instanceof Text && node.data.trim() !== '');
}

/** Knows which slots have content, so that an element draws the parts around them only when they are used. */
export class SlotContent implements ReactiveController {
  private readonly watcher = new MutationObserver(() => this.host.requestUpdate());
  private readonly moved = (): void => this.host.requestUpdate();

  constructor(private readonly host: LitElement) {
    host.addController(this);
  }

  /** Whether the slot of that name is empty; white space between tags does not count as content. */
  isEmpty(name = ''): boolean {
    for (const node of this.host.childNodes) {
      const slot = node instanceof Element ? node.slot : '';
      if (slot === name && isContent(node)) return false;
    }
    return true;
  }

  hostConnected(): void {
    this.watcher.observe(this.host, { childList: true });
    // If the content comes from the slot of an outer element, only this event tells of changes.
    this.host.addEventListener('slotchange', this.moved);
    if (this.host.hasUpdated) this.host.requestUpdate();
  }

  hostDisconnected(): void {
    this.watcher.disconnect();
    this.host.removeEventListener('slotchange', this.moved);
  }
}

/**
 * Reports whether the window is narrower than so many pixels: when the element is connected, and at each resize of the
 * window.
 */
export class NarrowWindow implements ReactiveController {
  private readonly query: MediaQueryList;
  private readonly tell = (): void => this.changed(this.query.matches);

  constructor(
    host: LitElement,
    limit: number,
    private readonly changed: (narrow: boolean) => void,
  ) {
    this.query = window.matchMedia(`(width < ${limit}px)`);
    host.addController(this);
  }

  hostConnected(): void {
    this.tell();
    window.addEventListener('resize', this.tell);
  }

  hostDisconnected(): void {
    window.removeEventListener('resize', this.tell);
  }
}
