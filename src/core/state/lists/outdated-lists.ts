import { computed, Injectable, signal } from '@angular/core';

/** The lists that poll but could not be read again. One line of the frame tells it for all of them. */
@Injectable({ providedIn: 'root' })
export class OutdatedLists {
  private readonly times = signal<ReadonlyMap<object, number>>(new Map());

  /** The time of the oldest answer that is still shown, in milliseconds; undefined while all lists are up to date. */
  readonly since = computed(() => (this.times().size ? Math.min(...this.times().values()) : undefined));

  add(list: object, answeredAt: number): void {
    this.times.update((times) => new Map(times).set(list, answeredAt));
  }

  remove(list: object): void {
    if (this.times().has(list)) this.times.update((times) => new Map([...times].filter(([each]) => each !== list)));
  }
}
