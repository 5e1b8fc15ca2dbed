import { DOCUMENT, inject, InjectionToken } from '@angular/core';
import { UnsavedWork } from '../editing/unsaved-work';

/** Loads the whole application anew, at another address or where it is. */
export const LoadPage = new InjectionToken('LoadPage', {
  factory: () => {
    const { location } = inject(DOCUMENT);
    const unsaved = inject(UnsavedWork);
    return (address?: string): void => {
      // Whoever loads it has asked, or nothing could be saved any more: the browser need not ask as well.
      unsaved.leavePage();
      if (address === undefined) location.reload();
      else location.assign(address);
    };
  },
});
