import { Component, computed, effect, inject, signal, untracked, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { SharedSignals } from '../../core/state/frame/shared-signals';
import { LostEditsQuestionComponent } from '../../core/ui/dialogs/lost-edits-question';
import { NotificationsSettingsComponent } from '../../notifications/notifications-settings';
import { SettingsDialogComponent } from './settings-dialog';
import { SignedInUser } from './signed-in-user';

/** The settings as a dialog over the page: one of notifications for administrators, one with tabs for requesters. */
@Component({
  selector: 'app-header-settings',
  imports: [LostEditsQuestionComponent, NotificationsSettingsComponent, SettingsDialogComponent],
  template: `
    @if (user.isRequester) {
      <app-settings-dialog [isVisible]="isVisible()" (closed)="close()" />
    } @else if (isVisible()) {
      <app-notifications-settings showAsModal />
    }
    @if (isAsking()) {
      <app-lost-edits-question isVisible (answered)="answer($event)" />
    }
  `,
})
export class HeaderSettingsComponent {
  private readonly screen = inject(ScreenMode);
  private readonly signals = inject(SharedSignals);
  protected readonly user = inject(SignedInUser);
  protected readonly isVisible = signal(false);
  private readonly tabs = viewChild(SettingsDialogComponent);
  private readonly settings = viewChild(NotificationsSettingsComponent);
  private readonly isChanged = computed(() => (this.tabs() ?? this.settings())?.isChanged() ?? false);
  protected readonly isAsking = signal(false);

  constructor() {
    this.signals.profileHeaderSettingActionFlag$
      .pipe(takeUntilDestroyed())
      .subscribe((isOpen) => this.isVisible.set(isOpen));
    // Narrow windows show the settings as pages instead.
    effect(() => {
      if (this.screen.isDesktopView) return;
      if (untracked(this.isChanged)) this.isAsking.set(true);
      else this.close();
    });
  }

  /** Whoever wants to keep the switches goes on in the dialog, which fits narrow windows, too. */
  protected answer(isLosing: boolean): void {
    this.isAsking.set(false);
    if (isLosing) this.close();
  }

  protected close(): void {
    this.signals.emitProfileSettingActionFlagValue(false);
  }
}
