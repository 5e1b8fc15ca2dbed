import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { CommonService } from '../../core/state/common-service';
import { UiKitModule } from '../../kit/angular';
import { LaterPage } from '../later-page';
import { SettingsDialogComponent } from './settings-dialog';
import { SignedInUser } from './signed-in-user';

/** The settings as a dialog over the page: one of notifications for administrators, one with tabs for requesters. */
@Component({
  selector: 'app-header-settings',
  imports: [UiKitModule, LaterPage, SettingsDialogComponent],
  template: `
    @if (user.isRequester) {
      <app-settings-dialog [isVisible]="isVisible()" (closed)="close()" />
    } @else if (isVisible()) {
      <vx-modal label="Settings" visible (modal-closed)="close()"><app-later-page /></vx-modal>
    }
  `,
})
export class HeaderSettingsComponent {
  private readonly common = inject(CommonService);
  protected readonly user = inject(SignedInUser);
  protected readonly isVisible = signal(false);

  constructor() {
    this.common.profileHeaderSettingActionFlag$
      .pipe(takeUntilDestroyed())
      .subscribe((isOpen) => this.isVisible.set(isOpen));
  }

  protected close(): void {
    this.common.emitProfileSettingActionFlagValue(false);
  }
}
