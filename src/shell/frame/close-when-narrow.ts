import { computed, effect, inject, untracked } from '@angular/core';
import { UnsavedChangesCheckService } from '../../core/state/editing/unsaved-changes-check-service';
import { ScreenMode } from '../../core/state/frame/screen-mode';

/**
 * Closes a dialog whose content narrow windows show as a page. Whoever wants to keep unsaved changes goes on in the
 * dialog, which fits narrow windows, too.
 */
export function closeWhenNarrow(isChanged: () => boolean, close: () => void): void {
  const screen = inject(ScreenMode);
  const unsavedChanges = inject(UnsavedChangesCheckService);
  const isNarrow = computed(() => !screen.isDesktopView);
  const closeAfterQuestion = async (): Promise<void> => {
    if (!isChanged() || (await unsavedChanges.ask())) close();
  };
  effect(() => {
    if (isNarrow()) untracked(() => void closeAfterQuestion());
  });
}
