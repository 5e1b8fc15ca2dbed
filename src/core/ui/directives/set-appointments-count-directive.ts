import { DestroyRef, Directive, ElementRef, type OnChanges, inject, input } from '@angular/core';
import { nextTurn } from './next-turn';

/** Adds a count to the name of the active tab. The names are in `data-label`. */
@Directive({ selector: '[appSetAppointmentsCount]' })
export class SetAppointmentsCountDirective implements OnChanges {
  readonly appSetAppointmentsCount = input(0);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);

  ngOnChanges(): void {
    // A tab knows only after rendering whether it is active.
    nextTurn(this.destroyRef, () => {
      const count = this.appSetAppointmentsCount();
      const name = this.element.dataset['label'] ?? '';
      this.element.setAttribute('label', count && this.element.hasAttribute('active') ? `${name} (${count})` : name);
    });
  }
}
