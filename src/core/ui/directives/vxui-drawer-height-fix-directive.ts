import { type AfterViewInit, DestroyRef, Directive, ElementRef, inject } from '@angular/core';
import { nextTurn } from './next-turn';

/** Lets a bottom drawer with few entries be only as high as they are. */
@Directive({ selector: '[appVxuiDrawerHeightFix]' })
export class VxuiDrawerHeightFixDirective implements AfterViewInit {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);

  ngAfterViewInit(): void {
    nextTurn(this.destroyRef, () => {
      const panel = this.element.shadowRoot?.querySelector<HTMLElement>('.drawer-wrapper');
      if (panel) panel.style.minHeight = 'initial';
    });
  }
}
