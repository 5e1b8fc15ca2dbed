import { type AfterViewInit, DestroyRef, Directive, ElementRef, inject } from '@angular/core';
import { nextTurn } from './next-turn';

/** Spreads the tabs of a strip over the width of the page. */
@Directive({ selector: '[appVxuiTabWidthFix]' })
export class VxuiTabWidthFixDirective implements AfterViewInit {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);

  ngAfterViewInit(): void {
    this.element.style.minWidth = '100%';
    nextTurn(this.destroyRef, () => {
      const strip = this.element.shadowRoot;
      if (!strip) return;
      this.spread(strip);
      // Observe the strip: it renders its row late, and again whenever it was collapsed.
      const updates = new MutationObserver(() => this.spread(strip));
      updates.observe(strip, { childList: true, subtree: true });
      this.destroyRef.onDestroy(() => updates.disconnect());
    });
  }

  private spread(strip: ShadowRoot): void {
    const row = strip.querySelector<HTMLElement>('.items-wrapper');
    if (row) row.style.minWidth = '100%';
    const scroll = row?.querySelector<HTMLElement>(':scope > .items-scroll-wrapper');
    if (scroll) scroll.style.width = 'initial';
    for (const tab of this.element.querySelectorAll('vx-tab-item')) tab.style.maxWidth = 'none';
  }
}
