import { type Signal, signal } from '@angular/core';
import { compare } from 'fast-json-patch';
import type { JsonPatch } from '../../records/answers';

/** Through JSON, as the record travels: dates become ISO texts and absent values vanish, so that only real edits differ. */
function copy<T>(record: T): T {
  return record === undefined ? record : (JSON.parse(JSON.stringify(record)) as T);
}

/**
 * A record while it is edited, beside the record as it was loaded. Both are copies of their own, and so is everything
 * handed in or out. Edits go through `edit` only: a change made to `value()` itself reaches neither screen nor service.
 */
export class RecordDraft<T extends object> {
  private loaded: T;
  private start: T;
  private edited: T;
  private readonly shown;
  readonly value: Signal<T>;

  /** `start` is what the form begins with, when it fills in values that the loaded record lacks. */
  constructor(loaded: T, start: T = loaded) {
    this.loaded = copy(loaded);
    this.start = copy(start);
    this.edited = copy(start);
    this.shown = signal(copy(start));
    this.value = this.shown.asReadonly();
  }

  edit(change: (copy: T) => void): void {
    const edited = copy(this.edited);
    change(edited);
    this.publish(edited);
  }

  /** What turns the loaded record into the edited one. `view` prepares both sides alike before they are compared. */
  changes(view: (record: T) => unknown = (record) => record): JsonPatch {
    const [before, after] = [this.loaded, this.edited].map((record) => copy(view(copy(record))) ?? {});
    // It knows operations that it never answers.
    return compare(before as object, after as object) as JsonPatch;
  }

  /** After a success: what the service answered, or else the edited record, is the loaded one from now on. */
  accept(saved: T = this.edited): void {
    this.loaded = copy(saved);
    this.start = copy(saved);
    this.publish(saved);
  }

  /** Takes over what was saved beside the form; it is no edit. */
  both(change: (record: T) => void): void {
    const records = [this.loaded, this.start, this.edited].map(copy) as [T, T, T];
    records.forEach(change);
    [this.loaded, this.start] = records;
    this.publish(records[2]);
  }

  reset(): void {
    this.publish(this.start);
  }

  private publish(edited: T): void {
    this.edited = copy(edited);
    this.shown.set(copy(edited));
  }
}
