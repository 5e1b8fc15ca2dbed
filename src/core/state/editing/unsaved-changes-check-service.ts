import { computed, DOCUMENT, inject, Injectable, signal } from '@angular/core';
import { UnsavedWork } from './unsaved-work';

/** Asks whether unsaved changes may be lost. */
@Injectable({ providedIn: 'root' })
export class UnsavedChangesCheckService {
  private readonly unsaved = inject(UnsavedWork);
  private readonly settle = signal<((isLeaving: boolean) => void) | undefined>(undefined);
  /** Whether the question shows. `answer` takes the reply. */
  readonly isAsking = computed(() => this.settle() !== undefined);

  constructor() {
    inject(DOCUMENT).addEventListener('layer-leaving', (event) => this.holdDialog(event as CustomEvent<() => void>));
  }

  /** Asks if anything unsaved is there. An older question that is still open counts as cancelled. */
  async mayLose(dialog?: Element): Promise<boolean> {
    if (!this.unsaved.exists(dialog)) return true;
    this.answer(false);
    return new Promise((resolve) => this.settle.set(resolve));
  }

  answer(isLeaving: boolean): void {
    this.settle()?.(isLeaving);
    this.settle.set(undefined);
  }

  private holdDialog(event: CustomEvent<() => void>): void {
    const dialog = event.target as Element;
    if (!this.unsaved.exists(dialog)) return;
    event.preventDefault();
    void this.mayLose(dialog).then((isLeaving) => {
      if (isLeaving) void this.unsaved.giveUp(event.detail);
    });
  }
}
