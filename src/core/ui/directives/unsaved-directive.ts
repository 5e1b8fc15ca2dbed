import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import { OpenPages } from '../../state/editing/open-pages';

/**
 * Has the user asked before something is lost that is in no text field, such as a switch: `[appUnsaved]="isChanged()"`
 * on the element that holds it, on a page or in a dialog.
 */
@Directive({ selector: '[appUnsaved]' })
export class UnsavedDirective {
  readonly appUnsaved = input.required<boolean>();

  constructor() {
    const pages = inject(OpenPages);
    const { nativeElement } = inject<ElementRef<Element>>(ElementRef);
    effect((onCleanup) => {
      if (this.appUnsaved()) onCleanup(pages.hold(nativeElement));
    });
  }
}
