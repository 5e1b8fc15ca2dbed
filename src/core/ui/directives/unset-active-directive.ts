import { DestroyRef, Directive, ElementRef, inject } from '@angular/core';
import { nextTurn } from './next-turn';

/** Keeps a menu entry from staying highlighted after the action it started. */
@Directive({ selector: '[appUnsetActive]', host: { '(click)': 'unset()' } })
export class UnsetActiveDirective {
  private readonly element = inject<ElementRef<HTMLElement & { active?: boolean }>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);

  protected unset(): void {
    nextTurn(this.destroyRef, () => (this.element.active = false));
  }
}
