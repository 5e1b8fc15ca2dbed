import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterOutlet } from '@angular/router';
import { catchError, EMPTY, exhaustMap, finalize, type Observable, of } from 'rxjs';
import { OvelPreorderConstants } from '../core/records/preorder-constants';
import { type ReportColumn, serviceRequestReportColumns } from '../core/records/reports';
import { MenuService } from '../core/state/frame/menu-service';
import { VxuiNotificationService } from '../core/state/frame/vxui-notification-service';
import { saveFile } from '../core/ui/save-file';
import { UiKitModule } from '../kit/angular';
import { OvelReportService } from './ovel-report-service';
import { ConvertToCSV } from './report-csv';
import { ReportFilterComponent } from './report-filter';
import type { ReportSelection } from './report-query';
import { ReportService } from './report-service';

interface Download {
  asked: Observable<void>;
  selection: () => ReportSelection | null;
  columns: () => readonly ReportColumn[];
  whole: () => Observable<ArrayBuffer | null>;
  file: string;
}

/** The reports of an organization, one at a time, and their files. */
@Component({
  selector: 'app-reports',
  imports: [ReportFilterComponent, RouterOutlet, UiKitModule],
  template: `
    <app-report-filter />
    <div class="report"><router-outlet /></div>
    @if (isDownloading()) {
      <vx-spinner overlay label="Downloading" />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
    }
    .report {
      flex: 1;
      min-height: 0;
    }
  `,
})
export class ReportsComponent {
  private readonly reports = inject(ReportService);
  private readonly ovelReports = inject(OvelReportService);
  private readonly notices = inject(VxuiNotificationService);
  protected readonly isDownloading = signal(false);

  constructor() {
    const menu = inject(MenuService);
    menu.activeMenuItem();
    menu.initializeAccessBar();
    const { reports, ovelReports } = this;
    this.downloadAllReport([
      {
        asked: reports.downloadReport$,
        selection: () => reports.selectedTableRows$.value,
        columns: () => reports.selectedTableHeaders$.value,
        whole: () => reports.getUserReport(true),
        file: 'UserReport.csv',
      },
      {
        asked: reports.downloadSerReqReport$,
        selection: () => reports.selectedSerReqTableRows$.value,
        columns: () => serviceRequestReportColumns,
        whole: () => reports.getServiceRequestReport(true),
        file: 'ServiceRequestReport.csv',
      },
      {
        asked: ovelReports.downloadReport$,
        selection: () => ovelReports.selectedTableRows$.value,
        columns: () => ovelReports.selectedTableHeaders$.value,
        whole: () => ovelReports.getOvelReport(true),
        file: OvelPreorderConstants.FileNames.PREORDER_REPORT_NAME,
      },
    ]);
  }

  /** The rows that were ticked are written here, the whole report by the service. */
  private downloadAllReport(downloads: readonly Download[]): void {
    for (const { asked, selection, columns, whole, file } of downloads) {
      const read = (): Observable<ArrayBuffer | null> => {
        const ticked = selection();
        if (!ticked?.isSelected) return this.follow(whole());
        saveFile(file, ConvertToCSV(ticked.selectedItems, columns()), 'text/csv;charset=utf-8;');
        return of(null);
      };
      asked.pipe(exhaustMap(read), takeUntilDestroyed()).subscribe((bytes) => {
        if (bytes) saveFile(file, bytes, 'application/csv');
      });
    }
  }

  private follow<T>(answer: Observable<T>): Observable<T> {
    this.isDownloading.set(true);
    return answer.pipe(
      finalize(() => this.isDownloading.set(false)),
      catchError((error: unknown) => {
        this.notices.showErrorNotification(error);
        return EMPTY;
      }),
    );
  }
}
