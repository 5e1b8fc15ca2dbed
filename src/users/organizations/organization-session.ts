import { effect, inject, Injectable, signal, untracked } from '@angular/core';
import { EMPTY, finalize, forkJoin, map, type Observable, of, switchMap, tap } from 'rxjs';
import { UserService } from '../../core/clients/user-service';
import { type OrganizationRoleSettings, UserStatus, type VendorOrganizationRecord } from '../../core/records/users';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { SharedSignals } from '../../core/state/frame/shared-signals';
import { conflictText } from '../../core/state/editing/merge';
import { patchBetween } from '../../core/state/editing/record-draft';
import { UtilsService } from '../../core/clients/utils-service';
import { VxuiNotificationService } from '../../core/state/frame/vxui-notification-service';
import type { PageState } from '../../core/state/frame/page-state';
import { mergeTopics } from '../../notifications/setting-list';
import {
  isRequired,
  organizationFault,
  type OrganizationForm,
  type OrganizationText,
  organizationTexts,
} from './organization-texts';
import { addressToSave, readText, tellAddress, type TextName, TextSession, withAddress } from '../text-session';

/** What new users of an organization begin with. */
export type OrganizationSettings = Pick<VendorOrganizationRecord, 'organizationSettings'>;

/** The ids of the settings belong to the backend. */
function withoutIds({ organizationSettings, ...record }: VendorOrganizationRecord): object {
  return { ...record, organizationSettings: organizationSettings?.map(({ id: _id, ...settings }) => settings) };
}

/** Sends what has changed of an organization, and tells the user how that went. */
function injectSaver(): (wanted: VendorOrganizationRecord, loaded: VendorOrganizationRecord) => Observable<unknown> {
  const users = inject(UserService);
  const screen = inject(ScreenMode);
  const signals = inject(SharedSignals);
  const notices = inject(VxuiNotificationService);
  return (wanted, loaded) => {
    const patch = patchBetween(withoutIds(loaded), withoutIds(wanted));
    if (!patch.length) return of(undefined);
    signals.loading$.next(true);
    return users.UpdateVendorOrganization(loaded.id, patch).pipe(
      tap({
        next: () => {
          if (screen.isDesktopView) notices.showSuccessNotification('vendor organization updated');
        },
        error: (error: unknown) => notices.showErrorNotification(error),
      }),
      finalize(() => signals.loading$.next(false)),
    );
  };
}

/** The profile of the working organization. The first save completes it. */
@Injectable()
export class OrganizationSession extends TextSession<VendorOrganizationRecord, OrganizationForm> {
  /** How the reading of the profile stands. */
  readonly pageState = signal<PageState>('loading');
  private readonly users = inject(UserService);
  private readonly utils = inject(UtilsService);
  private readonly defaults;
  private readonly settingsOf;
  private readonly send;

  constructor() {
    const send = injectSaver();
    const defaults = signal<readonly OrganizationRoleSettings[]>([]);
    const users = inject(UserService);
    // Topics come and go with the application: those of today count, switched as the organization has stored them.
    const settingsOf = ({ organizationSettings }: OrganizationSettings): OrganizationRoleSettings[] =>
      defaults().map((each) => ({
        ...each,
        settings: mergeTopics(each.settings, organizationSettings?.find(({ role }) => role === each.role)?.settings),
      }));
    super({
      id: ({ id }) => id,
      read: ({ id }) => users.getAllVendorOrganization().pipe(map(({ data }) => data.find((each) => each.id === id))),
      toForm: (organization) => ({
        ...withAddress(organization),
        organizationSettings: settingsOf(organization),
      }),
      tell: (conflict) =>
        conflict.path === '/vendorOrganisationName' ? conflictText(conflict, 'name') : tellAddress(conflict),
      toWire: (form, loaded) => ({
        ...form,
        address: addressToSave(form, loaded),
        profileStatus: UserStatus.Completed,
      }),
      faults: (form) =>
        new Map(
          organizationTexts.flatMap((name) => {
            const fault = organizationFault(name, readText(form, name));
            return fault ? [[name, fault]] : [];
          }),
        ),
      save: (wanted, loaded) => send(wanted, loaded).pipe(map(() => wanted)),
    });
    this.defaults = defaults;
    this.settingsOf = settingsOf;
    this.send = send;
    effect(() => {
      if (!this.isEditing()) return;
      const form = untracked(this.form)!;
      // Whatever is wrong with a text that was there before shows at once, or nobody would know why nothing can be saved.
      for (const name of organizationTexts) if (readText(form, name)) this.leave(name);
    });
  }

  isRequired(name: TextName<OrganizationForm>): boolean {
    return isRequired(name as OrganizationText);
  }

  /** Reads the profile, and what new users begin with where the organization has not decided otherwise. */
  read(): Observable<VendorOrganizationRecord> {
    return forkJoin([
      this.utils.getDefaultData<OrganizationRoleSettings[]>('default-new-onboarded-user-settings'),
      this.users.getAllVendorOrganization(),
    ]).pipe(
      map(([defaults, { data }]) => {
        const [organization] = data;
        if (!organization) throw new Error('No vendor organization');
        this.defaults.set(defaults);
        this.show(organization);
        this.pageState.set('ready');
        return organization;
      }),
      tap({
        error: (error: unknown) => {
          console.error(error);
          this.pageState.set('failed');
        },
      }),
    );
  }

  /** Changes what new users begin with, as it is stored now. The form beside it stays as it is. */
  changeSettings(change: (settings: OrganizationSettings) => void): Observable<unknown> {
    const loaded = untracked(this.loaded);
    if (!loaded) return EMPTY;
    return this.readAnew(loaded).pipe(
      switchMap((stored) => {
        const wanted = { ...stored, organizationSettings: structuredClone(this.settingsOf(stored)) };
        change(wanted);
        return this.send(wanted, stored).pipe(
          tap(() => {
            const take = (record: OrganizationSettings): void =>
              void (record.organizationSettings = wanted.organizationSettings);
            this.both(take, take);
          }),
        );
      }),
    );
  }
}
