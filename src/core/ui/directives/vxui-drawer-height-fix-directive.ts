import { type AfterViewInit, DestroyRef, Directive, ElementRef, inject } from '@angular/core';
import { nextTurn } from './next-turn';

/** Makes a bottom drawer only as high as its entries. */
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
