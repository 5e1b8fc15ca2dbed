import { computed, DOCUMENT, inject, Injectable, signal, untracked } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { ChildrenOutletContexts } from '@angular/router';
import { defer, finalize, type Observable } from 'rxjs';
import { isInside } from '../../../kit/overlays/placement/surroundings';

/** A page that knows whether it holds unsaved changes: true means that leaving it has to be confirmed. */
export interface PageWithChanges {
  canDeactivate?(): boolean;
}

type TextField = HTMLInputElement | HTMLTextAreaElement;

/** A lock that every tab holds while it has something unsaved: others see it at once, however busy that tab is. */
const lock = 'orvanta-unsaved';

/** The pages that are open now: a page, the page within it, and so on. */
@Injectable({ providedIn: 'root' })
export class OpenPages {
  private readonly outlets = inject(ChildrenOutletContexts);
  /** Fields with typed text that no page asks about: in dialogs, and on pages without unsaved changes of their own. */
  private typed: TextField[] = [];
  /** Elements with something picked or switched that is not saved. */
  private readonly changed = signal<readonly Element[]>([]);
  /** How many steps are being sent. They go on without their page, but not without the application. */
  private readonly saves = signal(0);
  readonly isSending$ = toObservable(computed(() => this.saves() > 0));
  /** What was typed or changed before they began, and not since: it is on its way, so leaving does not lose it. */
  private sent = new Set<Element>();
  private areLeft = false;
  private release: (() => void) | undefined;

  constructor() {
    inject(DOCUMENT).addEventListener('input', (event) => this.note(event), { capture: true });
  }

  /** Whether leaving the open pages would lose something, a half-typed reason included. */
  areInUse(): boolean {
    return !this.areLeft && (this.isTypedIn() || pagesOf(this.outlets).some((page) => page.canDeactivate?.()));
  }

  /** Whether closing or reloading the application would lose something. */
  areNeeded(): boolean {
    return (this.saves() > 0 && !this.areLeft) || this.areInUse();
  }

  /** The user has sent something. Returns what to call once its outcome is known. */
  beginSave(): () => void {
    if (!untracked(this.saves)) this.sent = new Set([...this.typed, ...untracked(this.changed)]);
    this.saves.update((count) => count + 1);
    return () => this.saves.update((count) => count - 1);
  }

  /** For steps that first read something. Commands see to it by themselves. */
  whileSending<T>(step: Observable<T>): Observable<T> {
    return defer(() => {
      const end = this.beginSave();
      return step.pipe(finalize(end));
    });
  }

  /** The application is about to be loaded anew. The browser may bring the left pages back. */
  leave(): void {
    this.areLeft = true;
    window.addEventListener('pageshow', () => (this.areLeft = false), { once: true });
  }

  /** Whether signing out would lose something, here or in another tab. */
  async areInUseAnywhere(): Promise<boolean> {
    if (this.areNeeded()) return true;
    // A save may have ended since this tab looked.
    this.tellTabs(false);
    const { held } = await navigator.locks.query();
    return held?.some(({ name }) => name === lock) ?? false;
  }

  /** Tells other tabs whether this one has something unsaved. */
  tellTabs(isInUse: boolean): void {
    if (isInUse === Boolean(this.release)) return;
    this.release?.();
    this.release = undefined;
    if (!isInUse) return;
    const end = new Promise<void>((resolve) => (this.release = resolve));
    void navigator.locks.request(lock, { mode: 'shared' }, () => end);
  }

  /** From now on leaving the element, or a dialog around it, loses something. Returns what ends this. */
  hold(element: Element): () => void {
    const others = (all: readonly Element[]): readonly Element[] => all.filter((other) => other !== element);
    this.sent.delete(element);
    this.changed.update((all) => [...others(all), element]);
    return () => this.changed.update(others);
  }

  /** Whether something unsaved is there that no page knows of: in a dialog, or anywhere. */
  isTypedIn(cover?: Element): boolean {
    // Empty ones stay: a form that is cleared while it is being sent gets its texts back if they are refused.
    this.typed = this.typed.filter((field) => field.isConnected && field.checkVisibility({ visibilityProperty: true }));
    const isOnItsWay = (element: Element): boolean => this.saves() > 0 && this.sent.has(element);
    return [...this.typed.filter(({ value }) => value.trim()), ...this.changed()].some(
      (element) => !isOnItsWay(element) && (!cover || isInside(cover, element)),
    );
  }

  /** The user gives up what was typed in a dialog. */
  giveUp(cover: Element): void {
    this.typed = this.typed.filter((field) => !isInside(cover, field));
    this.changed.update((all) => all.filter((element) => !isInside(cover, element)));
  }

  private note(event: Event): void {
    const [field, ...around] = event.composedPath();
    const isIn = (...names: string[]): boolean =>
      around.some((element) => element instanceof Element && names.includes(element.localName));
    if (!(field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement)) return;
    this.sent.delete(field);
    // What is searched or picked is soon typed again, and a one-time password cannot be kept.
    if (isIn('vx-search', 'vx-dropdown', 'vx-datepicker') || field.autocomplete === 'one-time-code') return;
    const isAskedAbout =
      pagesOf(this.outlets).at(-1)?.canDeactivate && !isIn('vx-modal', 'vx-drawer', 'app-phone-page');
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
