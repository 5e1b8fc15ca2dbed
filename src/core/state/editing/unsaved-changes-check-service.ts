import { DOCUMENT, inject, Injectable } from '@angular/core';
import { StateStore } from '../frame/state-store';
import { UnsavedWork } from './unsaved-work';

/** One question to the user, as a dialog shows it. */
export interface UnsavedChangesModalItem {
  message: string;
  label: string;
  modalWidth: string;
  modalHeight: string;
  visible: boolean;
}

/** Asks whether unsaved changes may be lost. */
@Injectable({ providedIn: 'root' })
export class UnsavedChangesCheckService {
  private readonly unsaved = inject(UnsavedWork);
  private readonly queue = new StateStore<readonly UnsavedChangesModalItem[]>([]);
  readonly modalItems$ = this.queue.state$;
  private settle: ((isLeaving: boolean) => void) | undefined;

  constructor() {
    inject(DOCUMENT).addEventListener('layer-leaving', (event) => this.holdDialog(event as CustomEvent<() => void>));
  }

  /** Asks if anything unsaved is there. An older question that is still open counts as cancelled. */
  async mayLose(dialog?: Element): Promise<boolean> {
    if (!this.unsaved.exists(dialog)) return true;
    this.settle?.(false);
    const question = {
      message: this.unsaved.question(),
      label: 'Warning',
      modalWidth: '320px',
      modalHeight: '200px',
      visible: true,
    };
    this.queue.updateState([question]);
    return new Promise((resolve) => (this.settle = resolve));
  }

  /** The user's answer. */
  clearModalItem(_item: UnsavedChangesModalItem, isLeaving: boolean): void {
    this.queue.updateState([]);
    this.settle?.(isLeaving);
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
