import { css } from 'lit';
import { customElement, property } from 'lit/decorators.js';
import { dispatchCustomEvent } from '../../foundation/events';
import { sharedStyles } from '../../foundation/shared-styles';
import { CalendarSelector } from './calendar-selector';
import { selectorStyles } from './calendar-selector.styles';
import { buildDecadeGrid } from './year-grid';

/**
 * The years of one or more decades, which lead back to their months. All dates are first days of years.
 *
 * @fires year-clicked - The detail holds `clickedYear`.
 */
@customElement('vx-private-year-selector')
class VxPrivateYearSelector extends CalendarSelector {
  static override readonly styles = [
    sharedStyles,
    selectorStyles,
    css`
      .cell {
        height: var(--vx-datepicker-year-height-year-selector);
        border-radius: var(--vx-datepicker-year-border-radius-year-selector);
        line-height: var(--vx-datepicker-year-line-height-year-selector);
      }
    `,
  ];

  /** The first decade shown, such as 2020. */
  @property({ attribute: false }) decade = 0;
  @property({ attribute: false }) selectedDate?: Date;

  protected page(step: 1 | -1): void {
    this.decade += 10 * step;
  }

  protected moved(from: Date, cells: number, pages: number): Date {
    return new Date(from.getFullYear() + cells + 10 * pages, 0);
  }

  protected titleOf(panel: number): string {
    const first = this.decade + 10 * panel;
    return `${first} - ${first + 9}`;
  }

  protected cellsOf(panel: number) {
    return buildDecadeGrid(
      this.decade + 10 * panel,
      this.todaysDate,
      this.selectedDate,
      this.futureDateDisable,
      this.pastDateDisable,
      this.minDate,
      this.maxDate,
    ).map(({ date, isThisYear, isSelected, isDisabled }, place) => {
      const isOtherDecade = place === 0 || place === 11;
      const clickedYear = date.getFullYear();
      return {
        date,
        isOutside: isOtherDecade,
        text: clickedYear,
        name: String(clickedYear),
        classes: {
          year: true,
          today: isThisYear && !isOtherDecade,
          selected: isSelected && !isOtherDecade,
          'other-decade': isOtherDecade,
        },
        isDisabled,
        choose: () => dispatchCustomEvent(this, 'year-clicked', { clickedYear }),
      };
    });
  }
}

declare global {
  interface HTMLElementTagNameMap {
    'vx-private-year-selector': VxPrivateYearSelector;
  }
}
