import { computed, inject, Injectable, signal } from '@angular/core';
import { finalize } from 'rxjs';
import { RecordDraft } from '../../core/state/editing/record-draft';
import { type RoleSettingToggleEvent, switchRoleChannel } from '../../notifications/default-user-modal';
import { OrganizationSession, type OrganizationSettings } from './organization-session';

/** The notification settings that new users begin with, while they are switched. The form beside them stays as it is. */
@Injectable()
export class OrganizationDefaults {
  private readonly session = inject(OrganizationSession);
  private readonly draft = signal<RecordDraft<OrganizationSettings> | undefined>(undefined);
  /** Each save sends the whole list, so there is one at a time. */
  private isSaving = false;

  readonly isOpen = computed(() => this.draft() !== undefined);
  readonly edited = computed(() => this.draft()?.value());

  open(): void {
    const form = this.session.form();
    this.draft.set(form && new RecordDraft({ organizationSettings: form.organizationSettings }));
  }

  close(): void {
    this.draft.set(undefined);
  }

  /** Whether closing would lose something. */
  isChanged(): boolean {
    return this.draft()?.isChanged() ?? false;
  }

  change(event: RoleSettingToggleEvent): void {
    this.draft()?.edit((defaults) => switchRoleChannel(defaults, event));
  }

  /** The switch flips once the backend has accepted it. */
  changeAtOnce(event: RoleSettingToggleEvent): void {
    this.send((settings) => switchRoleChannel(settings, event));
  }

  save(): void {
    const draft = this.draft();
    if (!draft) return;
    const change = (settings: OrganizationSettings): void => {
      // A switch is on or off: two people who have both turned it agree.
      draft.rebase({ organizationSettings: settings.organizationSettings });
      settings.organizationSettings = draft.value().organizationSettings;
    };
    this.send(change, () => this.close());
  }

  private send(change: (settings: OrganizationSettings) => void, then?: () => void): void {
    if (this.isSaving) return;
    this.isSaving = true;
    this.session
      .changeSettings(change)
      .pipe(finalize(() => (this.isSaving = false)))
      .subscribe({ next: then, error: (error: unknown) => console.error(error) });
  }
}
