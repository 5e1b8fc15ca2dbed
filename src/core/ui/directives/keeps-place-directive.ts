import { DestroyRef, Directive, ElementRef, inject } from '@angular/core';

/**
 * For lists whose entries can be taken away: when the one that has the focus goes, the focus goes on to what stands in its
 * place, and out of an empty list to the search field beside it.
 */
@Directive({ selector: '[appKeepsPlace]', host: { '(focusin)': 'remember($event)' } })
export class KeepsPlaceDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private focused?: { element: HTMLElement; place: number };

  constructor() {
    const observer = new MutationObserver(() => this.goOn());
    observer.observe(this.element, { childList: true, subtree: true });
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }

  protected remember({ target }: Event): void {
    const element = target as HTMLElement;
    this.focused = { element, place: this.alike(element).indexOf(element) };
  }

  private goOn(): void {
    if (!this.focused || this.focused.element.isConnected) return;
    const { element, place } = this.focused;
    this.focused = undefined;
    if (document.activeElement !== document.body) return;
    const others = this.alike(element);
    const next = others[place] ?? others.at(-1) ?? this.element.querySelector<HTMLElement>('vx-search');
    next?.focus({ preventScroll: true });
  }

  /** Icons that are no buttons have no place in the order of the keyboard. */
  private alike({ localName, tabIndex }: HTMLElement): HTMLElement[] {
    const others = [...this.element.querySelectorAll<HTMLElement>(localName)];
    return others.filter((other) => other.tabIndex === tabIndex);
  }
}
