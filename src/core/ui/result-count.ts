import { Component, computed, input } from '@angular/core';

/** "1 result". Of a list that goes on, only how many there are at least is known. */
export function resultCount(count: number, isWhole = true): string {
  return `${isWhole ? '' : 'More than '}${count} result${count === 1 ? '' : 's'}`;
}

/** Tells screen readers what a search has found, where the page shows it by the list alone. */
@Component({
  selector: 'app-result-count',
  template: `{{ text() }}`,
  host: { class: 'spoken', 'aria-live': 'polite', 'aria-atomic': 'true' },
})
export class ResultCountComponent {
  readonly count = input.required<number>();
  readonly isWhole = input(true);
  /** Whether something was searched for, and `count` is the answer. */
  readonly isFound = input.required<boolean>();
  /** Of a list that changes while the user types: without it, the same number for other words would not be heard. */
  readonly term = input('');
  protected readonly text = computed(() => {
    if (!this.isFound()) return '';
    const term = this.term().trim();
    return resultCount(this.count(), this.isWhole()) + (term && ` for ${term}`);
  });
}
