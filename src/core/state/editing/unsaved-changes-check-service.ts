import { computed, DOCUMENT, effect, inject, Injectable, signal, untracked } from '@angular/core';
import { type UnsavedPart, UnsavedWork } from './unsaved-work';

interface Question {
  /** What would be lost; without it, all that the page holds. */
  part?: UnsavedPart;
  settle: (isLosing: boolean) => void;
}

/** Asks whether unsaved changes may be lost. `app-unsaved-alert-modal` shows the question. */
@Injectable({ providedIn: 'root' })
export class UnsavedChangesCheckService {
  private readonly unsaved = inject(UnsavedWork);
  private readonly question = signal<Question | undefined>(undefined);
  private readonly kept = signal(0);
  /** Whether the question shows. `answer` takes the reply. */
  readonly isAsking = computed(() => this.question() !== undefined);
  readonly text = computed(() => this.unsaved.question(this.question()?.part));
  /** How often the user kept the changes. Controls that have marked what was pressed then go back to what holds. */
  readonly refusals = this.kept.asReadonly();

  constructor() {
    inject(DOCUMENT).addEventListener('layer-leaving', (event) => this.holdDialog(event as CustomEvent<() => void>));
    // An edit may end, or its page close, while the question is open.
    effect(() => {
      const question = this.question();
      if (question && !this.unsaved.exists(question.part)) untracked(() => this.answer(false));
    });
  }

  /**
   * Runs a step that would lose what is unsaved in `part`, or on the whole page: at once if that is nothing, otherwise
   * after the user's "Ok".
   */
  ask(step: () => void, part?: UnsavedPart): void {
    this.put({ part, settle: (isLosing) => isLosing && step() });
  }

  mayLose(part?: UnsavedPart): Promise<boolean> {
    return new Promise((settle) => this.put({ part, settle }));
  }

  answer(isLosing: boolean): void {
    const question = untracked(this.question);
    if (!question) return;
    this.question.set(undefined);
    if (!isLosing) this.kept.update((count) => count + 1);
    question.settle(isLosing);
  }

  /** An older question that is still open counts as refused. */
  private put(question: Question): void {
    if (!untracked(() => this.unsaved.exists(question.part))) return question.settle(true);
    this.answer(false);
    this.question.set(question);
  }

  private holdDialog(event: CustomEvent<() => void>): void {
    const dialog = event.target as Element;
    if (!this.unsaved.exists(dialog)) return;
    event.preventDefault();
    this.ask(() => void this.unsaved.giveUp(event.detail), dialog);
  }
}
