import { computed, DestroyRef, inject, type Signal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, map, type Observable, type Subject } from 'rxjs';
import type { PagedAnswer } from '../core/records/answers';
import type { ReportColumn } from '../core/records/reports';
import { ListPage } from '../core/state/lists/list-page';
import { appointmentRange } from '../core/time/date-range';
import type { ReportFilter, ReportSelection, ServiceRequestReportFilter } from './report-query';
import type { ReportContent } from './report-service';

/** What a cell shows: a text that may be cut off, and below it a smaller one. */
export interface ReportCell {
  text: string;
  /** What the text was cut from. */
  whole?: string;
  second?: string;
  id?: string;
}

export interface ShownRow {
  id: string;
  cells: readonly ReportCell[];
  /** What tells the row from others, the most telling text first. */
  summary: readonly string[];
}

interface ReportTableOptions<Row extends object, Filter, Change> {
  service: ReportContent;
  filter: Filter;
  columns: readonly ReportColumn[];
  /** Rows with the same id are one. */
  id: (row: Row) => string;
  read: () => Observable<PagedAnswer<Row>>;
  cell: (row: Row, column: ReportColumn, place: number) => ReportCell;
  /** By the name of the column. */
  sortKeys?: Readonly<Record<string, string>>;
  changes: Observable<Change | null>;
  apply: (change: Change) => void;
  selection: Subject<ReportSelection | null>;
  /** The columns that make the head of a row on a phone, the others follow when they are asked for. */
  summary: readonly string[];
  /** The shares of columns that need more or less room than most, by key. */
  widths?: Readonly<Record<string, number>>;
}

/** What the element that draws a report knows of it. */
export type ShownReport = Pick<
  ReportTable<never, AnyFilter, never>,
  | 'shown'
  | 'widths'
  | 'state'
  | 'rows'
  | 'isAllTicked'
  | 'isTicked'
  | 'isSorted'
  | 'more'
  | 'sortList'
  | 'onSelectAll'
  | 'onSelectRow'
>;

type AnyFilter = ReportFilter | ServiceRequestReportFilter;

export function setDates(target: AnyFilter, dateRange: string | null | undefined): void {
  const { startDate, endDate } = appointmentRange(dateRange);
  target.minDate = startDate;
  target.maxDate = endDate;
}

/** One report: pages of rows, the ticked ones among them, and how they are sorted. Made by the component that shows it. */
export class ReportTable<Row extends object, Filter extends AnyFilter, Change> {
  private readonly list: ListPage<Row, object>;
  private readonly ticked = signal<ReadonlyMap<string, Row>>(new Map());
  /** Whether the box above all others is ticked. */
  readonly isAllTicked = signal(false);
  private readonly isSorting = signal(false);
  private readonly sort = signal<string | null | undefined>(undefined);

  readonly shown: readonly ReportColumn[];
  readonly widths: Readonly<Record<string, number>>;
  readonly state: Signal<'loading' | 'rows' | 'failed'>;
  readonly rows: Signal<readonly ShownRow[]>;

  constructor(private readonly options: ReportTableOptions<Row, Filter, Change>) {
    const { id, cell, service } = options;
    this.widths = options.widths ?? {};
    this.shown = options.columns.filter(({ toBeDisplayed }) => toBeDisplayed !== false);
    this.list = new ListPage<Row, object>({
      start: {},
      id,
      polls: false,
      read: (_, { token }) => {
        options.filter.continuationToken = token;
        return options.read().pipe(map(({ data, token }) => ({ rows: data ?? [], token })));
      },
    });
    const summary = options.summary.map((key) => this.shown.findIndex((column) => column.key === key));
    // Rows keep the place that a first answer gave them, so that older ones stay as they are when new ones come.
    const drawn = new WeakMap<Row, ShownRow>();
    const draw = (row: Row, place: number): ShownRow => {
      const cells = this.shown.map((column) => cell(row, column, place));
      const texts = summary.map((column) => cells[column]!).map(({ text, whole, second }) => [whole ?? text, second]);
      return { id: id(row), cells, summary: texts.map((parts) => parts.filter(Boolean).join(', ')).filter(Boolean) };
    };
    this.rows = computed(() =>
      this.list.rows().map((row, place) => {
        const known = drawn.get(row) ?? draw(row, place);
        drawn.set(row, known);
        return known;
      }),
    );
    this.state = computed(() => (this.isSorting() ? 'rows' : this.list.state()));
    this.list.answered$.subscribe(() => {
      this.isSorting.set(false);
      service.setReportContentStatus(this.list.rows());
    });
    this.list.failed$.subscribe(() => this.isSorting.set(false));
    // What the filter bar shows holds from the first page on.
    let isOpen = false;
    options.changes
      .pipe(
        filter((change) => change !== null),
        takeUntilDestroyed(),
      )
      .subscribe((change) => {
        options.apply(change);
        if (isOpen) this.onFilterData();
      });
    isOpen = true;
    this.list.load();
    inject(DestroyRef).onDestroy(() => options.selection.next(null));
  }

  /** The rows as they came, for whoever needs more than their cells. */
  get records(): Signal<readonly Row[]> {
    return this.list.rows;
  }

  isTicked(id: string): boolean {
    return this.ticked().has(id);
  }

  isSorted({ name }: ReportColumn): boolean {
    const key = this.options.sortKeys?.[name];
    return Boolean(key && this.sort()?.startsWith(`${key}:`));
  }

  more(): void {
    this.list.more();
  }

  sortList(name: string): void {
    const key = this.options.sortKeys?.[name];
    if (!key) return;
    const target = this.options.filter;
    target.sort = target.sort === `${key}:asc` ? `${key}:desc` : `${key}:asc`;
    this.sort.set(target.sort);
    this.isSorting.set(true);
    this.begin();
  }

  /** Nothing ticked is told, so that a download holds the whole report. */
  onSelectAll(isTicked: boolean): void {
    this.isAllTicked.set(isTicked);
    const rows = isTicked ? this.list.rows() : [];
    this.ticked.set(new Map(rows.map((row) => [this.options.id(row), row])));
    this.options.selection.next({ isSelected: false, selectedItems: [] });
  }

  onSelectRow(id: string, isTicked: boolean): void {
    this.isAllTicked.set(false);
    const ticked = new Map(this.ticked());
    const row = this.list.rows().find((each) => this.options.id(each) === id);
    if (isTicked && row) ticked.set(id, row);
    else ticked.delete(id);
    this.ticked.set(ticked);
    this.options.selection.next({ isSelected: ticked.size > 0, selectedItems: [...ticked.values()] });
  }

  private onFilterData(): void {
    // Only where the heads sort: elsewhere the change has brought the order along.
    if (this.options.sortKeys) {
      this.options.filter.sort = null;
      this.sort.set(null);
    }
    this.begin();
  }

  private begin(): void {
    this.onSelectAll(false);
    this.list.change({});
  }
}
