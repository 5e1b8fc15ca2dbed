import { Component, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize } from 'rxjs';
import { UserService } from '../../clients/user-service';
import { LoadingSpinner } from '../../state/frame/loading-spinner';
import { VxuiNotificationService } from '../../state/frame/vxui-notification-service';
import { PhoneComponent } from './phone';

/** Calls the organization that a health specialist works for. */
@Component({
  selector: 'app-contact-support',
  imports: [PhoneComponent],
  template: `<app-phone [phoneNumber]="phoneNumberOfVendorOrganization()" />`,
})
export class ContactSupportComponent {
  private readonly userService = inject(UserService);
  private readonly spinner = inject(LoadingSpinner);
  private readonly notices = inject(VxuiNotificationService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly phone = viewChild.required(PhoneComponent);

  /** Read when it is first needed, then kept. */
  protected readonly phoneNumberOfVendorOrganization = signal<string | undefined>(undefined);

  handleContactSupportClick(): void {
    if (this.phoneNumberOfVendorOrganization()) {
      this.phone().openContact();
      return;
    }
    this.spinner.show();
    this.userService
      .getAllVendorOrganization()
      .pipe(
        finalize(() => this.spinner.hide()),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: ({ data }) => {
          const number = data?.[0]?.phoneNumberWithCountryCode;
          if (!number) return;
          this.phoneNumberOfVendorOrganization.set(number);
          this.phone().openContact();
        },
        // Nothing is kept, so the next press tries again.
        error: this.notices.attempt(this),
      });
  }
}
