import { DOCUMENT, inject, Injectable } from '@angular/core';
import { ChildrenOutletContexts } from '@angular/router';

/** A page that knows whether it holds unsaved changes: true means that leaving it has to be confirmed. */
export interface PageWithChanges {
  canDeactivate?(): boolean;
}

type TextField = HTMLInputElement | HTMLTextAreaElement;

/** The pages that are open now: a page, the page within it, and so on. */
@Injectable({ providedIn: 'root' })
export class OpenPages {
  private readonly outlets = inject(ChildrenOutletContexts);
  /** Fields with typed text that no page asks about: in dialogs, and on pages without unsaved changes of their own. */
  private typed: TextField[] = [];

  constructor() {
    inject(DOCUMENT).addEventListener('input', (event) => this.note(event), { capture: true });
  }

  /** Whether leaving the open pages would ask the user first. */
  haveChanges(): boolean {
    return pagesOf(this.outlets).some((page) => page.canDeactivate?.());
  }

  /** Whether reloading the application would lose something, a half-typed reason included. */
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
