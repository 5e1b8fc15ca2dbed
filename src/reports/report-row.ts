import { Component, input } from '@angular/core';
import { kitElements } from '../kit/angular';
import type { ReportCell } from './report';

/** How the cells of a column are drawn. */
export interface DrawnColumn {
  /** Its share of the row, or of the part of the row that stays. */
  width: number;
  slot: string | undefined;
  minWidth: string | undefined;
}

/**
 * Draws the cells of a row. They are a component of their own, so that ticking the row does not check every cell for
 * changes.
 */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the kit's row takes its cells as they are
  selector: 'vx-table-row[cells]',
  imports: [kitElements],
  template: `
    <ng-content />
    @for (cell of cells(); track $index) {
      @let column = columns()[$index]!;
      <vx-table-cell
        [columns]="column.width"
        [minWidth]="column.minWidth"
        [attr.slot]="column.slot"
        [attr.id]="cell.id"
        [attr.aria-label]="cell.whole"
        [attr.tabindex]="cell.whole ? 0 : null"
      >
        <span [class.cut]="cell.text.length > fitting">{{ cell.text }}</span>
        @if (cell.second) {
          <span class="second">{{ cell.second }}</span>
        }
      </vx-table-cell>
    }
  `,
  styles: `
    vx-table-cell:focus-visible {
      outline: var(--focus-outline);
      outline-offset: -0.125rem;
    }
    span {
      white-space: nowrap;
    }
    /* "hidden" would make it a box that scrolls, and there may be thousands. */
    .cut {
      max-width: 100%;
      overflow: clip;
      text-overflow: ellipsis;
    }
    .second {
      color: var(--text-secondary);
      font: var(--body-2);
    }
  `,
})
export class ReportRowComponent {
  /** Texts up to this length fit into every column, so they need no style for overflow. */
  protected readonly fitting = 12;

  readonly cells = input.required<readonly ReportCell[]>();
  readonly columns = input.required<readonly DrawnColumn[]>();
}
