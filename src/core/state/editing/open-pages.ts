import { DOCUMENT, inject, Injectable } from '@angular/core';
import { ChildrenOutletContexts } from '@angular/router';

/** A page that knows whether it holds unsaved changes: true means that leaving it has to be confirmed. */
export interface PageWithChanges {
  canDeactivate?(): boolean;
}

type TextField = HTMLInputElement | HTMLTextAreaElement;

/** The pages that are shown now, one within the other. */
@Injectable({ providedIn: 'root' })
export class OpenPages {
  private readonly outlets = inject(ChildrenOutletContexts);
  /** What was typed into where no page would ask about it: into dialogs, and on pages that hold no changes. */
  private typed: TextField[] = [];

  constructor() {
    inject(DOCUMENT).addEventListener('input', (event) => this.note(event), { capture: true });
  }

  /** Whether the user would be asked before the pages are left. */
  haveChanges(): boolean {
    return pagesOf(this.outlets).some((page) => page.canDeactivate?.());
  }

  /** Whether something would be lost if the application were loaded anew: a half-typed reason counts, too. */
  areInUse(): boolean {
    this.typed = this.typed.filter(
      (field) => field.isConnected && field.checkVisibility({ visibilityProperty: true }) && field.value.trim(),
    );
    return this.typed.length > 0 || this.haveChanges();
  }

  private note(event: Event): void {
    const [field, ...around] = event.composedPath();
    const isIn = (...names: string[]): boolean =>
      around.some((element) => element instanceof Element && names.includes(element.localName));
    if (!(field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement) || isIn('vx-search')) return;
    const isAskedAbout = pagesOf(this.outlets).at(-1)?.canDeactivate && !isIn('vx-modal', 'vx-drawer');
    if (!isAskedAbout && !this.typed.includes(field)) this.typed.push(field);
  }
}

/** The outermost first. */
function pagesOf(outlets: ChildrenOutletContexts): PageWithChanges[] {
  const context = outlets.getContext('primary');
  return context?.outlet?.isActivated
    ? [context.outlet.component as PageWithChanges, ...pagesOf(context.children)]
    : [];
}
