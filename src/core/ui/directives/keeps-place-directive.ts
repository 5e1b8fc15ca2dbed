import { DestroyRef, Directive, ElementRef, inject } from '@angular/core';

/**
 * Keeps the focus in a list whose entries move or disappear. It follows an entry that moves. If the focused element
 * disappears, the focus goes to the same entry, else to the element that now stands in its place, and in an empty list
 * to the search field.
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
      // Browsers remove the focus from an element that is moved.
      const isMoved = changes.some(({ addedNodes }) => [...addedNodes].some((node) => node.contains(element)));
      if (!isLost || !isMoved) return;
      element.focus({ preventScroll: true });
      // In the middle no notice can cover it.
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

  /** Elements of the same kind. Icons that are not buttons cannot be focused and do not count. */
  private alike({ localName, tabIndex }: HTMLElement): HTMLElement[] {
    const others = [...this.element.querySelectorAll<HTMLElement>(localName)];
    return others.filter((other) => other.tabIndex === tabIndex);
  }
}
