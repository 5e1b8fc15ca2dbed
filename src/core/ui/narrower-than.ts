import { DestroyRef, ElementRef, inject, type Signal, signal } from '@angular/core';

/** Tells a component whether it has less width than this, in rem, wherever it stands in the window. */
export function injectNarrowerThan(leastWidth: number): Signal<boolean> {
  const isNarrower = signal(false);
  const sizes = new ResizeObserver(([entry]) => {
    const rem = parseFloat(getComputedStyle(document.documentElement).fontSize);
    isNarrower.set(entry!.contentRect.width < leastWidth * rem);
  });
  sizes.observe(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
  inject(DestroyRef).onDestroy(() => sizes.disconnect());
  return isNarrower;
}
