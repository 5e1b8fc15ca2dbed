import { Directive, ElementRef, inject, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { debounceTime, Subject } from 'rxjs';

/** Tells, once scrolling has paused, how many pixels are left below when that is nearly nothing. */
@Directive({ selector: '[appScrollEnd]', host: { '(scroll)': 'scrolls.next()' } })
export class ScrollEndDirective {
  readonly appScrollEnd = output<number>();
  protected readonly scrolls = new Subject<void>();
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    this.scrolls.pipe(debounceTime(100), takeUntilDestroyed()).subscribe(() => {
      const { scrollHeight, scrollTop, clientHeight } = this.element;
      const left = scrollHeight - scrollTop - clientHeight;
      if (left < 100) this.appScrollEnd.emit(left);
    });
  }
}
