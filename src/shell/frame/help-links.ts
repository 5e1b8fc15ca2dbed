import { computed, DOCUMENT, ErrorHandler, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { catchError, EMPTY, map } from 'rxjs';
import { environment } from '../../core/environment';
import { LegalDocumentConstants } from '../../core/records/app-constants';
import { VendorFeature } from '../../core/records/users';
import { PlatformService } from '../../core/session/platform/platform-service';
import { isNativeMobileApp } from '../../core/state/frame/device';
import { FeatureService } from '../../core/session/feature-service';
import { UtilsService } from '../../core/clients/utils-service';
import { SignedInUser } from './signed-in-user';

export type Manual = 'requester' | 'healthspecialist' | 'admin' | 'ovel-admin';

/** One entry of a menu that opens a manual. */
interface ManualEntry {
  label: string;
  id: string;
  manual: Manual;
}

const manuals: readonly ManualEntry[] = [
  { label: 'Requester', id: 'requesterHelp', manual: 'requester' },
  { label: 'Health Specialist', id: 'healthspecialistHelp', manual: 'healthspecialist' },
  { label: 'Administrator', id: 'adminHelp', manual: 'admin' },
];
const ovelManuals: readonly ManualEntry[] = [{ label: 'Administrator', id: 'ovelAdminHelp', manual: 'ovel-admin' }];

/**
 * Opens manuals and legal documents, each in a window of its own. The phone app has only one: there manuals open in the
 * system's browser, and legal documents within the frame, which has the Back button.
 */
@Injectable()
export class HelpLinks {
  private readonly window = inject(DOCUMENT).defaultView!;
  private readonly features = inject(FeatureService);
  private readonly user = inject(SignedInUser);
  private readonly errors = inject(ErrorHandler);
  private readonly platform = inject(PlatformService);
  protected readonly router = inject(Router);
  protected readonly isPhoneApp = isNativeMobileApp();

  /** Undefined until the version is known. */
  readonly applicationVersion = toSignal(
    inject(UtilsService)
      .getApplicationVersionInformation()
      .pipe(
        map((version) => version && `${version.ProjectName} ${version.MajorVersion}`),
        catchError((error: unknown) => {
          this.errors.handleError(error);
          return EMPTY;
        }),
      ),
  );

  /** The manuals for administrators: those of all roles, or with pre-orders only their own. */
  readonly manuals = computed(() => (this.features.has(VendorFeature.Ovel) ? ovelManuals : manuals));

  /** The documents in the order of the menus. */
  readonly documents = [
    { label: 'Readme.oss', id: 'readMeOss', open: () => this.openReadMeOss() },
    { label: 'Terms Of Use', id: 'termsOfUse', open: () => this.openTermsOfUse() },
    { label: 'Privacy Policy', id: 'privacyPolicy', open: () => this.openPrivacyPolicy() },
    { label: 'Cookie Policy', id: 'cookiePolicy', open: () => this.openCookiePolicy() },
    { label: 'Digital Services Act', id: 'digitalServicesAct', open: () => this.openDigitalServicesAct() },
  ];

  openHelpDocumentWithRole(manual: Manual): void {
    const isRemote = this.features.has(VendorFeature.Remote);
    this.openPage(manual === 'requester' && isRemote ? 'requester-remote-help-page' : `${manual}-help-page`);
  }

  /** The manual of the user's own role. */
  openHelpDocument(): void {
    const isRemote = this.features.has(VendorFeature.Remote);
    this.openPage(this.user.isRequester && isRemote ? 'remote/help-page' : 'help-page');
  }

  openReadMeOss(): void {
    this.openLegalDocument(LegalDocumentConstants.ReadMeOssPath);
  }

  openCookiePolicy(): void {
    this.openLegalDocument(LegalDocumentConstants.CookieNoticePath);
  }

  openTermsOfUse(): void {
    this.open(environment.TermsOfUseLink);
  }

  openPrivacyPolicy(): void {
    this.open(environment.PrivacyPolicyLink);
  }

  openDigitalServicesAct(): void {
    this.open(environment.DigitalServicesActLink);
  }

  openMyServices(): void {
    this.open(environment.valdrenOnlineServicesURL);
  }

  protected openLegalDocument(path: string): void {
    const page = `help/${path}`;
    if (this.isPhoneApp) void this.router.navigateByUrl(`/user/${this.user.area}/${page}`);
    else this.openPage(page);
  }

  /**
   * Opens without `noopener`, so that the new window gets a copy of this tab's session storage. Without it, the user
   * would be led home.
   */
  private openPage(page: string): void {
    if (!this.user.area) return;
    const address = `/user/${this.user.area}/${page}`;
    if (this.isPhoneApp) this.platform.openExternally(environment.siteURL + address);
    else this.window.open(address);
  }

  private open(address: string): void {
    this.window.open(address, '_blank', 'noopener');
  }
}
