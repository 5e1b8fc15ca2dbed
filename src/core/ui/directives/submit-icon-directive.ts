import { Directive, ElementRef, inject } from '@angular/core';
import { refuseTexts } from './refused-texts';

/** Turns an icon into the ✓ of a narrow window's bar, which saves unless its `aria-label` says otherwise. */
@Directive({
  selector: 'vx-icon[appSubmitIcon]',
  host: { slot: 'right', button: '', icon: 'checkmark', color: 'rgb(var(--ui-2))', 'aria-label': 'Save' },
})
export class SubmitIconDirective {
  constructor() {
    refuseTexts(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement);
  }
}
