import { Directive, ElementRef, inject, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject, throttleTime } from 'rxjs';

/** Reports that a list was scrolled through four fifths of its content, so that the next page can load. */
@Directive({ selector: '[appNearEnd]', host: { '(scroll)': 'scrolls.next()' } })
export class NearEndDirective {
  readonly appNearEnd = output<void>();
  protected readonly scrolls = new Subject<void>();
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    const rarely = throttleTime<void>(50, undefined, { leading: true, trailing: true });
    this.scrolls.pipe(rarely, takeUntilDestroyed()).subscribe(() => {
      const { scrollTop, clientHeight, scrollHeight } = this.element;
      if (scrollTop + clientHeight >= scrollHeight * 0.8) this.appNearEnd.emit();
    });
  }
}
