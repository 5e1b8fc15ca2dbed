import { DestroyRef, Directive, effect, ElementRef, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { debounceTime, Subject } from 'rxjs';

/**
 * Marks the end of a list, whatever scrolls it. Once scrolling has paused with fewer than 100 pixels left below, it tells
 * so; and again after each change of `loaded`, when the end has stayed in view.
 */
@Directive({
  selector: '[appListEnd]',
  host: { style: 'display: block; height: 100px; margin-top: -100px; pointer-events: none', 'aria-hidden': 'true' },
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
      // Observed anew, it reports how things stand.
      observer.unobserve(end);
      observer.observe(end);
    });
    inject(DestroyRef).onDestroy(() => observer.disconnect());
    changes.pipe(debounceTime(100), takeUntilDestroyed()).subscribe(({ isIntersecting }) => {
      if (isIntersecting) this.appListEnd.emit();
    });
  }
}
