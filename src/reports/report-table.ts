import { booleanAttribute, Component, inject, input, signal } from '@angular/core';
import type { ReportColumn } from '../core/records/reports';
import { ScreenMode } from '../core/state/screen-mode';
import { ComponentWrapperComponent } from '../core/ui/component-wrapper';
import { ListEndDirective } from '../core/ui/directives/list-end-directive';
import { UiKitModule } from '../kit/angular';
import type { ReportCell, ShownReport } from './report-table-model';

/** The rows of a report: a table, or on phones one block for each row. */
@Component({
  selector: 'app-report-table',
  imports: [ComponentWrapperComponent, ListEndDirective, UiKitModule],
  templateUrl: './report-table.html',
  styleUrl: './report-table.css',
})
export class ReportTableComponent {
  protected readonly screen = inject(ScreenMode);

  readonly table = input.required<ShownReport>();
  /** The column of boxes and the last one stay while the others scroll sideways. */
  readonly isFrozen = input(false, { transform: booleanAttribute });
  /** The least width of a column that scrolls. */
  readonly columnWidth = input('12.5rem');

  /** One tooltip for all cells: there may be thousands. */
  protected readonly pointed = signal<{ target: HTMLElement; text: string }[]>([]);
  /** The rows of a phone whose values were asked for. */
  protected readonly opened = signal<ReadonlySet<string>>(new Set());

  protected slotOf({ tableSlot }: ReportColumn): string | null {
    return this.isFrozen() ? (tableSlot ?? 'scrollable') : null;
  }

  /** In columns of the row, or of the part that stays. */
  protected widthOf({ tableSlot }: ReportColumn): number {
    return this.isFrozen() && tableSlot === 'frozen-right' ? 24 : 3;
  }

  protected point(event: Event, { whole }: ReportCell): void {
    const target = event.currentTarget as HTMLElement;
    const text = whole ?? (target.scrollWidth > target.clientWidth ? (target.textContent ?? '').trim() : '');
    this.pointed.set(text ? [{ target, text }] : []);
  }

  protected open(id: string): void {
    this.opened.update((opened) => new Set(opened).add(id));
  }

  /** The columns at the head of a row on a phone. */
  protected isSummary({ key }: ReportColumn): boolean {
    return this.table().summary.includes(key);
  }
}
