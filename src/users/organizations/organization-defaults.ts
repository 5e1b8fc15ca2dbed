import { computed, inject, Injectable, signal } from '@angular/core';
import { finalize } from 'rxjs';
import type { VendorOrganizationRecord } from '../../core/records/users';
import { RecordDraft } from '../../core/state/editing/record-draft';
import { type RoleSettingToggleEvent, switchRoleChannel } from '../../notifications/default-user-modal';
import { OrganizationSession } from './organization-session';

type Defaults = Pick<VendorOrganizationRecord, 'organizationSettings'>;

/** The notification settings that new users begin with, while they are switched. The form beside them stays as it is. */
@Injectable()
export class OrganizationDefaults {
  private readonly session = inject(OrganizationSession);
  private readonly draft = signal<RecordDraft<Defaults> | undefined>(undefined);
  /** Each save sends the whole list, so there is one at a time. */
  private isSaving = false;

  readonly isOpen = computed(() => this.draft() !== undefined);
  readonly edited = computed(() => this.draft()?.value());

  open(): void {
    const stored = this.stored();
    this.draft.set(stored && new RecordDraft(stored));
  }

  close(): void {
    this.draft.set(undefined);
  }

  /** Whether closing would lose something. */
  isChanged(): boolean {
    return Boolean(this.draft()?.changes().length);
  }

  change(event: RoleSettingToggleEvent): void {
    this.draft()?.edit((defaults) => switchRoleChannel(defaults, event));
  }

  /** The switch flips once the backend has accepted it. */
  changeAtOnce(event: RoleSettingToggleEvent): void {
    const wanted = structuredClone(this.stored());
    if (!wanted) return;
    switchRoleChannel(wanted, event);
    this.send(wanted);
  }

  save(): void {
    const wanted = this.edited();
    if (wanted) this.send(wanted, () => this.close());
  }

  private stored(): Defaults | undefined {
    const form = this.session.form();
    return form && { organizationSettings: form.organizationSettings };
  }

  private send(wanted: Defaults, then?: () => void): void {
    const loaded = this.session.loaded();
    if (!loaded || this.isSaving) return;
    this.isSaving = true;
    this.session
      .send({ ...loaded, ...wanted }, loaded)
      .pipe(finalize(() => (this.isSaving = false)))
      .subscribe({
        next: () => {
          const take = (record: Defaults): void => void (record.organizationSettings = wanted.organizationSettings);
          this.session.both(take, take);
          then?.();
        },
        error: (error: unknown) => console.error(error),
      });
  }
}
