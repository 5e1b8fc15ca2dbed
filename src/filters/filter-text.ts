import { DestroyRef, Directive, ElementRef, inject, input, output } from '@angular/core';
import { nextTurn } from '../core/ui/directives/next-turn';

/**
 * Makes a search field part of a list's filter: the list is searched for what stands in the box, also when the user goes
 * on without pressing Enter.
 */
@Directive({
  selector: 'vx-search[appFilterText]',
  host: { '(search)': 'ask()', '(clearsearch)': 'ask()', '(focusout)': 'leave()' },
})
export class FilterTextDirective {
  private readonly box = inject<ElementRef<HTMLElement & { value: string }>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);

  /** The text that the list is searched for now. Bind `value` to the same. */
  readonly appFilterText = input.required<string | null | undefined>();
  readonly asked = output<string>();

  protected ask(): void {
    this.asked.emit(this.box.value);
  }

  /**
   * Asks before the press that leaves the box has its effect, because that is what the user wants now, but not while the
   * pointer is still down: the list would move from under it.
   */
  protected leave(): void {
    const waiting = new AbortController();
    const options = { capture: true, signal: waiting.signal };
    const end = (): void => {
      if (waiting.signal.aborted) return;
      waiting.abort();
      if (this.destroyRef.destroyed) return;
      if (document.hasFocus() && this.box.value !== (this.appFilterText() ?? '')) this.ask();
    };
    const endLater = (): void => nextTurn(this.destroyRef, end);
    // The icons of the box ask by themselves.
    document.addEventListener('click', (event) => event.composedPath().includes(this.box) || end(), options);
    for (const name of ['pointerup', 'pointercancel']) document.addEventListener(name, endLater, options);
    nextTurn(this.destroyRef, () => document.querySelector(':active') || end());
  }
}
