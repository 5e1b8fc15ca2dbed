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

  protected leave(): void {
    // The element that takes the focus handles its own event first.
    nextTurn(this.destroyRef, () => {
      if (document.hasFocus() && this.box.value !== (this.appFilterText() ?? '')) this.ask();
    });
  }
}
