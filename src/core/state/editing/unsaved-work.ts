import { DestroyRef, DOCUMENT, effect, inject, Injectable, signal } from '@angular/core';
import { defer, finalize, type Observable } from 'rxjs';
import { isInside } from '../../../kit/overlays/placement/surroundings';
import { Commands } from '../../clients/commands';
import { isPublicPage } from '../../public-page';
import { StoredState } from '../../stored/stored-state';

/** A form that may hold something unsaved. */
interface Form {
  isUnsaved: () => boolean;
  /** Where it stands, if a dialog that holds it asks before it closes. */
  element?: Element;
  /** Whether its own last save has failed, or a text that is to stand in place of that. */
  hasFailed?: () => boolean | string;
}

/** A dialog with the forms in it, or a single form by the function that it has entered. */
export type UnsavedPart = Element | (() => boolean);

/**
 * What would be lost if the page were left now. Every form enters itself here, by `[appUnsaved]` or by `askBeforeLoss`.
 * Whoever closes, leaves or reloads something asks this service first.
 */
@Injectable({ providedIn: 'root' })
export class UnsavedWork {
  private readonly forms = signal<readonly Form[]>([]);
  /** The user has agreed to lose everything, or nothing could be saved any more. */
  private readonly isGivenUp = signal(false);
  private readonly commands = inject(Commands);
  readonly isSending = this.commands.isSending;

  constructor() {
    const window = inject(DOCUMENT).defaultView!;
    const stored = inject(StoredState);
    const ask = (event: Event): void => {
      // The listener is still there when the page is left as soon as everything is given up.
      if (this.needsPage()) event.preventDefault();
    };
    // Browsers that find such a listener may not keep the page for the way back, so it is there only when needed.
    effect((onCleanup) => {
      // After a sign-out nothing can be saved any more. Customers never sign in.
      if (!(stored.user() || isPublicPage()) || !this.needsPage()) return;
      window.addEventListener('beforeunload', ask);
      // A finger that pulls the page down loads it anew, and iPhones don't ask before that.
      const { style } = window.document.documentElement;
      style.overscrollBehaviorY = 'none';
      onCleanup(() => {
        window.removeEventListener('beforeunload', ask);
        style.overscrollBehaviorY = '';
      });
    });
  }

  /** Returns what ends it. */
  add(isUnsaved: () => boolean, { element, hasFailed }: Omit<Form, 'isUnsaved'> = {}): () => void {
    const form = { isUnsaved, element, hasFailed };
    this.forms.update((forms) => [...forms, form]);
    return () => this.forms.update((forms) => forms.filter((other) => other !== form));
  }

  /** Whether leaving the page would lose something, or closing a part of it. */
  exists(part?: UnsavedPart): boolean {
    return !this.isGivenUp() && this.unsavedIn(part).length > 0;
  }

  /** Asks whether to lose what is unsaved on the page, or in a part of it. */
  question(part?: UnsavedPart): string {
    const failure = this.unsavedIn(part)
      .map(({ hasFailed }) => hasFailed?.())
      .find(Boolean);
    if (failure === true) return 'Your changes could not be saved. They will be lost if you click Ok';
    return `${failure ? `${failure}. ` : ''}Your changes will be lost if you click Ok`;
  }

  private unsavedIn(part?: UnsavedPart): readonly Form[] {
    const isIn = ({ isUnsaved, element }: Form): boolean =>
      part instanceof Element ? !!element && isInside(part, element) : !part || part === isUnsaved;
    return this.forms().filter((form) => isIn(form) && form.isUnsaved());
  }

  /** Whether closing or reloading the application would lose something. */
  needsPage(): boolean {
    return (this.isSending() && !this.isGivenUp()) || this.exists();
  }

  /** Takes a step that loses what is unsaved, as the user has agreed to. */
  async giveUp(step: () => unknown): Promise<void> {
    this.isGivenUp.set(true);
    try {
      await step();
    } finally {
      this.isGivenUp.set(false);
    }
  }

  /** The application is about to be loaded anew. */
  leavePage(): void {
    this.isGivenUp.set(true);
  }

  /** The user has sent something. Returns what to call once its outcome is known. */
  beginSave(): () => void {
    return this.commands.beginSave();
  }

  /** For steps that first read something. Commands see to it by themselves. */
  whileSending<T>(step: Observable<T>): Observable<T> {
    return defer(() => step.pipe(finalize(this.beginSave())));
  }
}

/**
 * Has the user asked before a form is lost with its page. Call it in the constructor of the form. The question says so
 * if the form's own last save `hasFailed`.
 */
export function askBeforeLoss(isUnsaved: () => boolean, hasFailed?: Form['hasFailed']): void {
  inject(DestroyRef).onDestroy(inject(UnsavedWork).add(isUnsaved, { hasFailed }));
}
