import { DestroyRef, Directive, ElementRef, type OnChanges, inject, input } from '@angular/core';
import { nextTurn } from './next-turn';

/** Writes a count behind the name of the active tab; the names stand in `data-label`. */
@Directive({ selector: '[appSetAppointmentsCount]' })
export class SetAppointmentsCountDirective implements OnChanges {
  readonly appSetAppointmentsCount = input(0);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);

  ngOnChanges(): void {
    // The tab settles whether it is active only after its page was drawn.
    nextTurn(this.destroyRef, () => {
      const count = this.appSetAppointmentsCount();
      const name = this.element.dataset['label'] ?? '';
      this.element.setAttribute('label', count && this.element.hasAttribute('active') ? `${name} (${count})` : name);
    });
  }
}
