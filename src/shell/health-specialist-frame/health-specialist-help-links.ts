import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { environment } from '../../core/environment';
import { LegalDocumentConstants } from '../../core/records/app-constants';
import { PlatformService } from '../../core/session/platform/platform-service';
import { Device } from '../../core/state/frame/device';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { HelpLinks } from '../frame/help-links';

const area = '/user/healthspecialist';

/**
 * In the phone app, legal documents open within the frame, which has the Back button, and the manual in the system's
 * browser.
 */
@Injectable()
export class HealthSpecialistHelpLinks extends HelpLinks {
  private readonly router = inject(Router);
  private readonly platform = inject(PlatformService);
  private readonly screen = inject(ScreenMode);
  private readonly isPhoneApp = inject(Device).isNativeMobileApp();

  override async openHelpDocument(): Promise<void> {
    const page = `${area}/help-page`;
    if (this.isPhoneApp) this.platform.openExternally(environment.siteURL + page);
    else if (this.screen.isDesktopView) await super.openHelpDocument();
    else await this.router.navigateByUrl(page);
  }

  override openReadMeOss(): void {
    this.openPageBasedOnDevice(LegalDocumentConstants.ReadMeOssPath, () => super.openReadMeOss());
  }

  override openCookiePolicy(): void {
    this.openPageBasedOnDevice(LegalDocumentConstants.CookieNoticePath, () => super.openCookiePolicy());
  }

  override openPrivacyPolicy(): void {
    this.openPageBasedOnDevice(LegalDocumentConstants.PrivacyNoticePath, () => super.openPrivacyPolicy());
  }

  private openPageBasedOnDevice(document: string, openWindow: () => void): void {
    if (this.isPhoneApp) void this.router.navigateByUrl(`${area}/help/${document}`);
    else openWindow();
  }
}
