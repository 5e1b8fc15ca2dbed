import { computed, effect, ElementRef, inject, untracked } from '@angular/core';
import { OpenPages } from '../../core/state/editing/open-pages';
import { UnsavedChangesCheckService } from '../../core/state/editing/unsaved-changes-check-service';
import { ScreenMode } from '../../core/state/frame/screen-mode';

/**
 * Closes the dialog of a component, because narrow windows show its content as a page. Whoever wants to keep unsaved
 * changes goes on in the dialog, which fits narrow windows, too.
 */
export function closeWhenNarrow(close: () => void): void {
  const screen = inject(ScreenMode);
  const pages = inject(OpenPages);
  const unsavedChanges = inject(UnsavedChangesCheckService);
  const { nativeElement } = inject<ElementRef<Element>>(ElementRef);
  const isNarrow = computed(() => !screen.isDesktopView);
  const closeAfterQuestion = async (): Promise<void> => {
    if (!pages.isTypedIn(nativeElement) || (await unsavedChanges.ask())) close();
  };
  effect(() => {
    if (isNarrow()) untracked(() => void closeAfterQuestion());
  });
}
