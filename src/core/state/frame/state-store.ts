import { type Observable, ReplaySubject } from 'rxjs';

/** A value that others can observe. Setting an equal value again emits nothing. */
export class StateStore<T> {
  private readonly values = new ReplaySubject<T>(1);
  private value: T | undefined;

  /** Emits the current value, if there is one, then each new one. */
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
