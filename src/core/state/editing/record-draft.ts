import { computed, type Signal, signal } from '@angular/core';
import { compare } from 'fast-json-patch';
import type { JsonPatch } from '../../records/answers';
import { type Conflict, isSame, merge, type MergeRules } from './merge';

/** Through JSON, as the record travels: dates become ISO texts and absent values vanish, so that only real edits differ. */
function copy<T>(record: T): T {
  return record === undefined ? record : (JSON.parse(JSON.stringify(record)) as T);
}

/** What turns one record into another, as a service takes it. */
export function patchBetween(before: object | null | undefined, after: object | null | undefined): JsonPatch {
  // It knows operations that it never answers.
  return compare(copy(before) ?? {}, copy(after) ?? {}) as JsonPatch;
}

/** The new value, made of the old one's parts wherever they are alike: whoever draws them sees what has changed. */
function renew<T>(old: unknown, value: T): T {
  if (isSame(old, value)) return old as T;
  if (Array.isArray(value)) return value.map((entry, index) => renew((old as unknown[] | null)?.[index], entry)) as T;
  if (typeof value !== 'object' || value === null || value instanceof Date) return copy(value);
  const members = Object.entries(value).filter(([, member]) => member !== undefined);
  return Object.fromEntries(
    members.map(([key, member]) => [key, renew((old as Record<string, unknown> | null)?.[key], member)]),
  ) as T;
}

/**
 * A record while it is edited, beside the record as it was loaded. Both are copies of their own, and so is everything
 * handed in or out. Edits go through `edit` only: a change made to `value()` itself reaches neither screen nor service.
 */
export class RecordDraft<T extends object> {
  private readonly loaded;
  private readonly shown;
  readonly value: Signal<T>;
  /** Whether anything differs from the loaded record. */
  readonly isChanged: Signal<boolean>;

  constructor(loaded: T) {
    this.loaded = signal(copy(loaded));
    this.shown = signal(copy(loaded));
    this.value = this.shown.asReadonly();
    this.isChanged = computed(() => !isSame(this.loaded(), this.shown()));
  }

  edit(change: (copy: T) => void): void {
    const shown = this.shown();
    const edited = copy(shown);
    change(edited);
    this.shown.set(renew(shown, edited));
  }

  /** What turns the loaded record into the edited one. */
  changes(): JsonPatch {
    return patchBetween(this.loaded(), this.shown());
  }

  /** After a success: what the service answered, or else the edited record, is the loaded one from now on. */
  accept(saved: T = this.shown()): void {
    this.loaded.set(copy(saved));
    this.shown.set(copy(saved));
  }

  /** Takes over what was saved beside the form; it is no edit. */
  both(change: (record: T) => void): void {
    for (const record of [this.loaded, this.shown]) {
      const changed = copy(record());
      change(changed);
      record.set(copy(changed));
    }
  }

  /** Puts the edits on the record as it is stored now. Answers what somebody else has changed to another value. */
  rebase(now: T, rules?: MergeRules): readonly Conflict[] {
    const { record, conflicts } = merge(this.loaded(), this.shown(), copy(now), rules);
    this.loaded.set(copy(now));
    this.shown.set(copy(record));
    return conflicts;
  }
}
