import { inject, Injectable } from '@angular/core';
import { LegalDocumentConstants } from '../../core/records/app-constants';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { HelpLinks } from '../frame/help-links';

/** In a small browser the manual opens within the frame, and the phone app has a privacy notice of its own. */
@Injectable()
export class HealthSpecialistHelpLinks extends HelpLinks {
  private readonly screen = inject(ScreenMode);

  override openHelpDocument(): void {
    if (this.isPhoneApp || this.screen.isDesktopView) super.openHelpDocument();
    else void this.router.navigateByUrl('/user/healthspecialist/help-page');
  }

  override openPrivacyPolicy(): void {
    if (this.isPhoneApp) this.openLegalDocument(LegalDocumentConstants.PrivacyNoticePath);
    else super.openPrivacyPolicy();
  }
}
