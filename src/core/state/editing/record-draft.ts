import { computed, type Signal, signal } from '@angular/core';
import { compare } from 'fast-json-patch';
import type { JsonPatch } from '../../records/answers';
import { type Conflict, merge, type MergeRules } from './merge';
import { isSame } from '../../records/same';

/**
 * A copy as the record would travel. JSON turns dates into texts and drops absent values, so that only real edits count
 * as differences.
 */
function copy<T>(record: T): T {
  return record === undefined ? record : (JSON.parse(JSON.stringify(record)) as T);
}

/** Makes every change to a record fail, at any depth. Whatever is frozen already is so as a whole. */
function freeze<T>(record: T): T {
  if (typeof record !== 'object' || record === null || Object.isFrozen(record)) return record;
  Object.values(record).forEach(freeze);
  return Object.freeze(record);
}

/** The JSON patch from one record to another. */
export function patchBetween(before: object | null | undefined, after: object | null | undefined): JsonPatch {
  // The library's type also allows operations that `compare` never returns.
  return compare(copy(before) ?? {}, copy(after) ?? {}) as JsonPatch;
}

/** The new value, but with all parts of the old one that have not changed: what is drawn from these stays as it is. */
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
 * A record while it is edited, beside the loaded version. Both are private copies. Change the record only through
 * `edit`: the object from `value()` is frozen, so that nobody changes it without the draft knowing.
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
    this.value = computed(() => freeze(this.shown()));
    this.isChanged = computed(() => !isSame(this.loaded(), this.shown()));
  }

  edit(change: (copy: T) => void): void {
    const shown = this.shown();
    const edited = copy(shown);
    change(edited);
    this.shown.set(renew(shown, edited));
  }

  /** The JSON patch from the loaded record to the edited one. */
  changes(): JsonPatch {
    return patchBetween(this.loaded(), this.shown());
  }

  /** Call after a successful save: the stored record, or else the edited one, becomes the loaded version. */
  accept(saved: T = this.shown()): void {
    this.loaded.set(copy(saved));
    this.shown.set(copy(saved));
  }

  /** Call after a successful save during which the user may have gone on editing: what is newer than `sent` stays. */
  acceptSent(sent: T, saved: T, rules?: MergeRules): void {
    this.loaded.set(copy(sent));
    this.rebase(saved, rules);
  }

  /**
   * Changes the loaded version and the edited one alike, for a part that was saved separately. It does not count as an
   * edit.
   */
  both(change: (record: T) => void): void {
    for (const record of [this.loaded, this.shown]) {
      const changed = copy(record());
      change(changed);
      record.set(copy(changed));
    }
  }

  /** Puts what was edited after `sent` back upon the draft, which has been rebased without it. */
  restore(sent: T, edited: T, rules?: MergeRules): void {
    this.shown.set(copy(merge(sent, edited, this.shown(), rules).record));
  }

  /** Applies the edits to the stored record. Returns the members that somebody else has changed to another value. */
  rebase(now: T, rules?: MergeRules, edited = this.shown()): readonly Conflict[] {
    const { record, conflicts } = merge(this.loaded(), edited, copy(now), rules);
    this.loaded.set(copy(now));
    this.shown.set(copy(record));
    return conflicts;
  }
}
