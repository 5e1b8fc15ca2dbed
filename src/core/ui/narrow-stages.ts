import { DestroyRef, ElementRef, inject, type Signal, signal } from '@angular/core';

/** In rem. In less width, the dates of stages do not fit side by side. */
const leastWidth = 40;

/** Tells a component whether it is too narrow for stages side by side. */
export function injectNarrowStages(): Signal<boolean> {
  const isNarrow = signal(false);
  const sizes = new ResizeObserver(([entry]) => {
    const rem = parseFloat(getComputedStyle(document.documentElement).fontSize);
    isNarrow.set(entry!.contentRect.width < leastWidth * rem);
  });
  sizes.observe(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
  inject(DestroyRef).onDestroy(() => sizes.disconnect());
  return isNarrow;
}
