import { Component, inject, signal } from '@angular/core';
import { finalize } from 'rxjs';
import { getErrorMessage } from '../core/clients/error-message';
import { MenuService } from '../core/state/frame/menu-service';
import { NotificationElementSettings } from '../core/state/frame/notification-element-settings';
import { NotificationElementComponent } from '../core/ui/notification-element';
import { saveFile } from '../core/ui/save-file';
import { UiKitModule } from '../kit/angular';
import { ReportService } from './report-service';

/** Hands out the log of what users have done. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- known by this name
  selector: 'log-reports',
  imports: [NotificationElementComponent, UiKitModule],
  template: `
    <vx-text size="title-1">Click here to download the audit report (recent 10000 records)</vx-text>
    <vx-button label="Download" (click)="downloadReport()" />
    @if (open()) {
      <vx-spinner overlay />
    }
    <notification-element [notice]="notice.notification()" />
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: 1rem;
      padding: 2rem 1rem;
      text-align: center;
    }
  `,
})
export class LogReportsComponent {
  private readonly reports = inject(ReportService);
  protected readonly notice = new NotificationElementSettings();
  /** How many requests are under way. */
  protected readonly open = signal(0);

  constructor() {
    const menu = inject(MenuService);
    menu.activeMenuItem();
    menu.initializeAccessBar();
  }

  protected downloadReport(): void {
    this.open.update((count) => count + 1);
    this.reports
      .getAuditLog()
      .pipe(finalize(() => this.open.update((count) => count - 1)))
      .subscribe({
        next: (log) => {
          if (log) saveFile('AuditLog.csv', log, 'application/csv');
          else this.notice.setNotificationParam('Error', 'No user activities in the past 7 days', 'error', true);
        },
        error: (error: unknown) => this.notice.setNotificationParam('Error', getErrorMessage(error), 'error', true),
      });
  }
}
