/*
 * Lets a short list load itself without any scrolling: each report of its end adds a row, and the
 * changed rows reach `loaded`, which makes the directive look again.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ListEndDirective } from './list-end-directive';

@Component({
  selector: 'app-test-list',
  imports: [ListEndDirective],
  template: `
    @for (row of rows(); track row) {
      <p>{{ row }}</p>
    }
    <div [loaded]="rows()" (appListEnd)="more()"></div>
  `,
})
class TestList {
  readonly rows = signal([1]);
  /**
   * Grows from [1] to [1, 2, 3, 4]. At four rows it changes nothing, so `loaded` stays the same
   * and the rounds end.
   */
  more = () => this.rows().length < 4 && this.rows.update((rows) => [...rows, rows.length + 1]);
}

it('a list whose end stays in view loads to its end', async () => {
  const fixture = TestBed.createComponent(TestList);
  document.body.append(fixture.nativeElement);
  fixture.autoDetectChanges();
  await expect.poll(() => fixture.componentInstance.rows(), { timeout: 3000 }).toEqual([1, 2, 3, 4]);
  (fixture.nativeElement as HTMLElement).remove();
});
