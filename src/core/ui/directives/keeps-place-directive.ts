import { DestroyRef, Directive, ElementRef, inject } from '@angular/core';

/**
 * For lists whose entries move and go. The focus follows an entry to its new place. When what has the focus is taken away, it
 * stays in the same entry, or goes on to what stands in its place, and out of an empty list to the search field beside it.
 */
@Directive({ selector: '[appKeepsPlace]', host: { '(focusin)': 'remember($event)' } })
export class KeepsPlaceDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private focused?: { element: HTMLElement; place: number; entry: Element | null };

  constructor() {
    const observer = new MutationObserver((changes) => this.goOn(changes));
    observer.observe(this.element, { childList: true, subtree: true });
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }

  protected remember({ target }: Event): void {
    const element = target as HTMLElement;
    const entry = element.closest('[role="listitem"]');
    this.focused = { element, place: this.alike(element).indexOf(element), entry };
  }

  private goOn(changes: readonly MutationRecord[]): void {
    if (!this.focused) return;
    const { element, place, entry } = this.focused;
    const isLost = document.activeElement === document.body;
    if (element.isConnected) {
      // The browser takes the focus from whatever is moved.
      const isMoved = changes.some(({ addedNodes }) => [...addedNodes].some((node) => node.contains(element)));
      if (!isLost || !isMoved) return;
      element.focus({ preventScroll: true });
      // At the edges of the window notices could lie over it.
      element.scrollIntoView({ block: 'center' });
      return;
    }
    this.focused = undefined;
    if (!isLost) return;
    const others = this.alike(element);
    const next =
      (entry?.isConnected && entry.querySelector<HTMLElement>('[tabindex="0"]')) ||
      (others[place] ?? others.at(-1) ?? this.element.querySelector<HTMLElement>('vx-search'));
    next?.focus({ preventScroll: true });
  }

  /** Icons that are no buttons have no place in the order of the keyboard. */
  private alike({ localName, tabIndex }: HTMLElement): HTMLElement[] {
    const others = [...this.element.querySelectorAll<HTMLElement>(localName)];
    return others.filter((other) => other.tabIndex === tabIndex);
  }
}
