import { computed, Injectable, linkedSignal, signal } from '@angular/core';
import { Subject } from 'rxjs';
import type { CalendarProvider } from './calendar-provider';

/** The specialists whose schedules stand side by side. The page of the master calendar provides it, and its parts share it. */
@Injectable()
export class MasterCalendar {
  /** In the order in which they were added. */
  readonly specialists = signal<readonly CalendarProvider[]>([]);
  /** Emits when a chosen specialist turns out to be deleted: whoever offers specialists reads them again. */
  readonly deleted$ = new Subject<void>();
  /** The ids in the order of their columns. New specialists come last. */
  readonly order = linkedSignal<readonly CalendarProvider[], readonly string[]>({
    source: this.specialists,
    computation: (list, previous) => {
      const ids = list.map(({ id }) => id);
      const kept = previous?.value.filter((id) => ids.includes(id)) ?? [];
      return [...kept, ...ids.filter((id) => !kept.includes(id))];
    },
  });
  /** The place of each specialist's column, counted from 1. */
  readonly positions = computed(() => this.specialists().map(({ id }) => this.order().indexOf(id) + 1));

  add(specialist: CalendarProvider): void {
    this.specialists.update((list) => [...list, specialist]);
  }

  remove(id: string): void {
    this.specialists.update((list) => list.filter((specialist) => specialist.id !== id));
  }

  /** Moves a column. Positions are counted from 1. */
  move(from: number, to: number): void {
    const order = [...this.order()];
    order.splice(to - 1, 0, ...order.splice(from - 1, 1));
    this.order.set(order);
  }
}
