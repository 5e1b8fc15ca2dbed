import { Directive, ElementRef, inject } from '@angular/core';
import { refuseLongTexts } from './long-texts';

/** Turns an icon into the ✓ of a narrow window's bar, which saves unless its `aria-label` says otherwise. */
@Directive({
  selector: 'vx-icon[appSubmitIcon]',
  host: { slot: 'right', button: '', icon: 'checkmark', color: 'rgb(var(--ui-2))', 'aria-label': 'Save' },
})
export class SubmitIconDirective {
  constructor() {
    const icon = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The second tap of a double tap belongs to the first, which may have ended with a question by now.
    const takeOnce = (event: MouseEvent): void => {
      if (event.detail > 1) event.stopImmediatePropagation();
    };
    icon.addEventListener('click', takeOnce, { capture: true });
    refuseLongTexts(icon);
  }
}
