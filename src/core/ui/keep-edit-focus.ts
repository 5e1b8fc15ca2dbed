import { afterRenderEffect, type ElementRef, type Signal, untracked } from '@angular/core';

type Place = Signal<ElementRef<HTMLElement> | undefined>;

/**
 * Keeps the keyboard's place when an edit begins or ends: what the user has pressed for it is gone then. To be called where
 * the component is made.
 */
export function keepEditFocus(isEditing: Signal<boolean>, body: Place, editIcon: Place): void {
  let wasEditing = false;
  afterRenderEffect(() => {
    const is = isEditing();
    const focused = document.activeElement;
    // Or it is in the dialog that has asked whether the edits may go, and that closes now.
    if (is !== wasEditing && (focused === document.body || focused?.closest('vx-modal'))) {
      untracked(is ? body : editIcon)?.nativeElement.focus({ preventScroll: true });
    }
    wasEditing = is;
  });
}
