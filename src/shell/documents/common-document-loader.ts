import { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { DomSanitizer, type SafeHtml } from '@angular/platform-browser';
import { ActivatedRoute } from '@angular/router';
import { catchError, type Observable, of, switchMap } from 'rxjs';
import { getErrorMessage } from '../../core/clients/error-message';
import { LegalDocumentConstants } from '../../core/records/app-constants';
import { UserRole } from '../../core/records/users';
import { StoredState } from '../../core/stored/stored-state';
import { isNativeMobileApp } from '../../core/state/frame/device';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { UtilsService } from '../../core/clients/utils-service';
import { PageBarDirective } from '../../core/ui/page-bar';
import { BackIconDirective } from '../../core/ui/directives/back-icon-directive';
import { kitElements } from '../../kit/angular';
import { HistoryNavigationService } from '../../core/session/history-navigation-service';

const legal = LegalDocumentConstants;

/** The legal documents by the id in the address. Any other id is itself the name of a document. */
const legalDocuments = new Map<string, { name: string; title: string }>([
  [legal.ReadMeOssPath, { name: legal.ReadMeOSS, title: legal.ReadMeOSSTitle }],
  [legal.PrivacyNoticePath, { name: legal.PrivacyNotice, title: legal.PrivacyNoticeTitle }],
  [legal.CookieNoticePath, { name: legal.CookieNotice, title: legal.CookieNoticeTitle }],
]);

/** Appended to each document: it has styles of its own, but not the application's font. */
const ownFace = `<link rel="stylesheet" href="assets/help/face.css">
<style>body { font-family: 'valdren sans', sans-serif !important; }</style>`;

/** Shows a document of the backend's asset store, which the address names. */
@Component({
  selector: 'app-common-document-loader',
  imports: [BackIconDirective, PageBarDirective, kitElements],
  template: `
    <ng-container *appPageBar="title(); menu: false"><vx-icon appBackIcon /></ng-container>
    @if (isLoading()) {
      <vx-spinner label="Loading..." />
    } @else if (content()) {
      <!-- The sandbox blocks the document's scripts, but lets its links open new windows. -->
      <iframe
        title="Document"
        sandbox="allow-same-origin allow-popups allow-popups-to-escape-sandbox"
        [srcdoc]="content()"
      ></iframe>
    } @else {
      <div class="missing">
        <vx-text size="body-1" role="alert">{{ fault() }}</vx-text>
        <vx-button label="Back" color="secondary" (click)="history.back()" />
      </div>
    }
  `,
  styleUrl: './document.css',
  host: { '[class.whole-window]': 'isWholeWindow()' },
})
export class CommonDocumentLoaderComponent {
  private readonly utils = inject(UtilsService);
  private readonly screen = inject(ScreenMode);
  private readonly stored = inject(StoredState);
  protected readonly history = inject(HistoryNavigationService);
  protected readonly title = signal('Help');
  protected readonly isLoading = signal(true);
  protected readonly content = signal<SafeHtml | undefined>(undefined);
  protected readonly fault = signal('');

  /**
   * Whether the document covers the frame. Not where it has no window of its own, in the phone app and for health
   * specialists on small screens: they need the frame's Back button.
   */
  protected readonly isWholeWindow = computed(
    () => !isNativeMobileApp() && (this.stored.user()?.role !== UserRole.HealthSpecialist || this.screen.isDesktopView),
  );

  constructor() {
    const sanitizer = inject(DomSanitizer);
    inject(ActivatedRoute)
      .paramMap.pipe(
        switchMap((parameters) => this.loadPage(parameters.get('id') ?? '')),
        takeUntilDestroyed(),
      )
      .subscribe((html) => {
        this.content.set(html ? sanitizer.bypassSecurityTrustHtml(html + ownFace) : undefined);
        this.isLoading.set(false);
      });
  }

  private loadPage(id: string): Observable<string> {
    this.isLoading.set(true);
    const name = this.getFileNameFromUrlId(id);
    return this.utils.getHtmlAsset(name, name).pipe(
      catchError((error: unknown) => {
        console.error(error);
        const isUnknown = !(error instanceof HttpErrorResponse) || error.status === 404;
        this.fault.set(isUnknown ? 'This document does not exist.' : getErrorMessage(error));
        return of('');
      }),
    );
  }

  private getFileNameFromUrlId(id: string): string {
    const document = legalDocuments.get(id);
    this.title.set(document?.title ?? 'Help');
    return document?.name ?? id;
  }
}
