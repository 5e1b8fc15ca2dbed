import { inject, Injectable } from '@angular/core';
import { ChildrenOutletContexts } from '@angular/router';

/** A page that knows whether it holds unsaved changes: true means that leaving it has to be confirmed. */
export interface PageWithChanges {
  canDeactivate?(): boolean;
}

/** The pages that are shown now, one within the other. */
@Injectable({ providedIn: 'root' })
export class OpenPages {
  private readonly outlets = inject(ChildrenOutletContexts);

  /** Whether something would be lost if the application were loaded anew. */
  haveChanges(): boolean {
    return pagesOf(this.outlets).some((page) => page.canDeactivate?.());
  }
}

/** The outermost first. */
function pagesOf(outlets: ChildrenOutletContexts): PageWithChanges[] {
  const context = outlets.getContext('primary');
  return context?.outlet?.isActivated
    ? [context.outlet.component as PageWithChanges, ...pagesOf(context.children)]
    : [];
}
