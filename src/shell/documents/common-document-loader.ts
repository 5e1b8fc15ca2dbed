import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { DomSanitizer, type SafeHtml } from '@angular/platform-browser';
import { ActivatedRoute } from '@angular/router';
import { catchError, type Observable, of, switchMap } from 'rxjs';
import { LegalDocumentConstants } from '../../core/records/app-constants';
import { UserRole } from '../../core/records/users';
import { StoredState } from '../../core/state/stored-state';
import { ScreenMode } from '../../core/state/screen-mode';
import { SharedDataService } from '../../core/state/shared-data-service';
import { UtilsService } from '../../core/state/utils-service';
import { UiKitModule } from '../../kit/angular';

const legal = LegalDocumentConstants;

/** By the id in the address; any other id is itself the name of a document. */
const legalDocuments = new Map<string, { name: string; title: string }>([
  [legal.ReadMeOssPath, { name: legal.ReadMeOSS, title: legal.ReadMeOSSTitle }],
  [legal.PrivacyNoticePath, { name: legal.PrivacyNotice, title: legal.PrivacyNoticeTitle }],
  [legal.CookieNoticePath, { name: legal.CookieNotice, title: legal.CookieNoticeTitle }],
]);

/** Shows a document of the backend's asset store, which the address names. */
@Component({
  selector: 'app-common-document-loader',
  imports: [UiKitModule],
  template: `
    @if (isLoading()) {
      <vx-spinner label="Loading..." />
    } @else if (content()) {
      <!-- A document is for reading: no script of it runs, and its links open beside the application. -->
      <iframe title="Document" sandbox="allow-popups allow-popups-to-escape-sandbox" [srcdoc]="content()"></iframe>
    }
  `,
  styleUrl: './document.css',
  host: { '[class.whole-window]': 'isWholeWindow()' },
})
export class CommonDocumentLoaderComponent {
  private readonly utils = inject(UtilsService);
  private readonly shared = inject(SharedDataService);
  private readonly screen = inject(ScreenMode);
  private readonly isHealthSpecialist = signal(false);
  protected readonly isLoading = signal(true);
  protected readonly content = signal<SafeHtml | undefined>(undefined);

  /** On small screens the frame of health specialists stays: it has the way back. */
  protected readonly isWholeWindow = computed(() => !this.isHealthSpecialist() || this.screen.isDesktopView);

  constructor() {
    const sanitizer = inject(DomSanitizer);
    void inject(StoredState)
      .get('loggedInUserObj')
      .then((user) => this.isHealthSpecialist.set(user?.role === UserRole.HealthSpecialist));
    inject(ActivatedRoute)
      .paramMap.pipe(
        switchMap((parameters) => this.loadPage(parameters.get('id') ?? '')),
        takeUntilDestroyed(),
      )
      .subscribe((html) => {
        this.content.set(html ? sanitizer.bypassSecurityTrustHtml(html) : undefined);
        this.isLoading.set(false);
      });
  }

  private loadPage(id: string): Observable<string> {
    this.isLoading.set(true);
    const name = this.getFileNameFromUrlId(id);
    return this.utils.getHtmlAsset(name, name).pipe(
      catchError((error: unknown) => {
        console.error(error);
        return of('');
      }),
    );
  }

  private getFileNameFromUrlId(id: string): string {
    const document = legalDocuments.get(id);
    if (document) this.shared.mobileHeaderTitle.updateState(document.title);
    return document?.name ?? id;
  }
}
