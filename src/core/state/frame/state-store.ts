import { type Observable, ReplaySubject } from 'rxjs';

/** One value that others can follow. Only a value that differs from the last one is told. */
export class StateStore<T> {
  private readonly values = new ReplaySubject<T>(1);
  private value: T | undefined;

  /** The last value first, then each new one; nothing before there is a value. */
  readonly state$: Observable<T> = this.values.asObservable();

  constructor(initial?: T) {
    if (initial !== undefined) this.updateState(initial);
  }

  get state(): T | undefined {
    return this.value;
  }

  updateState(value: T): void {
    if (value === this.value) return;
    this.value = value;
    this.values.next(value);
  }
}
