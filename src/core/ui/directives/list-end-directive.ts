import { DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { debounceTime, Subject } from 'rxjs';

/**
 * Marks the end of a list, whatever scrolls it. Once scrolling has paused with fewer than 100 pixels left below, it tells
 * how many.
 */
@Directive({
  selector: '[appListEnd]',
  host: { style: 'display: block; height: 100px; margin-top: -100px; pointer-events: none', 'aria-hidden': 'true' },
})
export class ListEndDirective {
  readonly appListEnd = output<number>();

  constructor() {
    const changes = new Subject<IntersectionObserverEntry>();
    const observer = new IntersectionObserver((entries) => changes.next(entries.at(-1)!));
    observer.observe(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
    changes.pipe(debounceTime(100), takeUntilDestroyed()).subscribe((entry) => {
      const { isIntersecting, boundingClientRect, intersectionRect } = entry;
      if (isIntersecting) this.appListEnd.emit(Math.round(boundingClientRect.bottom - intersectionRect.bottom));
    });
  }
}
