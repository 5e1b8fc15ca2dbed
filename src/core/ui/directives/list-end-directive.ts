import { DestroyRef, Directive, effect, ElementRef, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { debounceTime, Subject } from 'rxjs';

/**
 * Marks the end of a list and reports when it comes near, so that the next page can load: when scrolling pauses less
 * than 100 pixels above it, and after each change of `loaded` if it is still in view. It does not matter which element
 * scrolls.
 */
@Directive({
  selector: '[appListEnd]',
  host: {
    style: 'display: block; height: 100px; margin-top: -100px; pointer-events: none; overflow-anchor: none',
    'aria-hidden': 'true',
  },
})
export class ListEndDirective {
  readonly loaded = input.required<unknown>();
  readonly appListEnd = output<void>();

  constructor() {
    const changes = new Subject<IntersectionObserverEntry>();
    const observer = new IntersectionObserver((entries) => changes.next(entries.at(-1)!));
    const { nativeElement: end } = inject<ElementRef<HTMLElement>>(ElementRef);
    effect(() => {
      this.loaded();
      // Observing it again makes the observer report the present state.
      observer.unobserve(end);
      observer.observe(end);
    });
    inject(DestroyRef).onDestroy(() => observer.disconnect());
    changes.pipe(debounceTime(100), takeUntilDestroyed()).subscribe(({ isIntersecting }) => {
      if (isIntersecting) this.appListEnd.emit();
    });
  }
}
