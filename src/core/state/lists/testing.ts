import { type Observable, defer, of, throwError } from 'rxjs';
import type { Page, Reading } from './latest-list';

export interface TestRow {
  id: string;
  place: number;
}

const usualSize = 25;

/** A service that holds so many rows in their order, and never answers more than `cap` of them at once. */
export class TestRows {
  rows: TestRow[];
  /** How many calls it answers before it is down. */
  callsLeft = Infinity;
  calls = 0;

  constructor(
    count: number,
    private readonly cap = Infinity,
  ) {
    this.rows = Array.from({ length: count }, (_, place) => row(place));
  }

  add(...places: number[]): void {
    this.rows = [...this.rows, ...places.map(row)].sort((one, other) => one.place - other.place);
  }

  remove(...places: number[]): void {
    this.rows = this.rows.filter(({ place }) => !places.includes(place));
  }

  /** The token is the place of the last row, so that it holds whatever comes and goes. */
  read({ token, size }: Reading): Observable<Page<TestRow>> {
    return defer(() => {
      this.calls++;
      if (this.callsLeft-- <= 0) return throwError(() => 'no line');
      const rest = this.rows.filter(({ place }) => !token || place > Number(token));
      const rows = rest.slice(0, Math.min(size || usualSize, this.cap));
      return of({ rows: structuredClone(rows), token: rest.length > rows.length ? String(rows.at(-1)!.place) : null });
    });
  }
}

function row(place: number): TestRow {
  return { id: `row ${place}`, place };
}
