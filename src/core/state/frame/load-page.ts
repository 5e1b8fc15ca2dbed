import { DOCUMENT, inject, InjectionToken } from '@angular/core';

/** Loads the whole application anew, at another address or where it is. */
export const LoadPage = new InjectionToken('LoadPage', {
  factory: () => {
    const { location } = inject(DOCUMENT);
    return (address?: string): void => (address === undefined ? location.reload() : location.assign(address));
  },
});
