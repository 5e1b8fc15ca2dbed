import { Component, computed, inject, linkedSignal, signal, viewChild } from '@angular/core';
import { Subject } from 'rxjs';
import type { TagRecord } from '../../core/records/order-forms';
import type { LinkedProcedure } from '../../core/records/procedures';
import { UserRoleLabel, UserStatus, VendorFeature } from '../../core/records/users';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { FeatureService } from '../../core/state/stored/feature-service';
import { PageBarDirective } from '../../core/ui/page-bar';
import { sharedComponents } from '../../core/ui/shared-components';
import { kitElements } from '../../kit/angular';
import { ProcedureSearchComponent } from '../../procedures/procedure-search';
import { TagsComponent } from '../../tags/tags';
import { EnrollUserModalComponent } from '../enroll-user-modal';
import { RoleListComponent } from './role-list';
import { UserDetailsSession } from './user-details-session';
import { injectManagedRoles } from '../user-roles';

const filterStatusList = [UserStatus.All, UserStatus.Active, UserStatus.Inactive, UserStatus.Invited] as const;

const radioIds: Readonly<Record<UserRoleLabel, string>> = {
  Requester: 'radiobtnRequesters',
  'Health Specialist': 'radiobtnHealthSpecialists',
  Administrator: 'radiobtnAdministrator',
};

const modalWidths = { mobile: '20rem', tab: '35rem', desktop: '50rem' };

/** Where administrators find, invite, edit and remove people: a filter, and the list of one role. */
@Component({
  selector: 'app-manageusers',
  host: { '[class.phone]': 'screen.isMobileView' },
  imports: [
    ...sharedComponents,
    PageBarDirective,
    kitElements,
    EnrollUserModalComponent,
    ProcedureSearchComponent,
    RoleListComponent,
    TagsComponent,
  ],
  providers: [UserDetailsSession],
  templateUrl: './manage-users.html',
  styleUrl: './manage-users.css',
})
export class ManageUsersComponent {
  protected readonly screen = inject(ScreenMode);
  private readonly features = inject(FeatureService);
  private readonly session = inject(UserDetailsSession);
  private readonly invitation = viewChild.required(EnrollUserModalComponent);
  /** The list of the chosen role; none until the role is known. */
  private readonly list = viewChild(RoleListComponent);

  protected readonly roles = injectManagedRoles();
  protected readonly radioIds = radioIds;
  protected readonly filterStatusList = filterStatusList;
  protected readonly modalWidth = computed(
    () => modalWidths[this.screen.isMobileView ? 'mobile' : this.screen.isTabView ? 'tab' : 'desktop'],
  );

  /**
   * The chosen role. Undefined until the features of the organization are known. If they are read again, the choice
   * stays.
   */
  protected readonly selectedOption = linkedSignal<boolean | undefined, UserRoleLabel | undefined>({
    source: () => this.features.has(VendorFeature.Ovel),
    computation: (hasPreorders, previous) =>
      previous?.value ??
      (hasPreorders ? UserRoleLabel.Administrator : hasPreorders === false ? UserRoleLabel.Requester : undefined),
  });
  /** The role that was pressed while edits are open: the user is asked about them first. */
  protected readonly tempSelectedUserRole = signal<UserRoleLabel | undefined>(undefined);
  protected readonly isAskingForRole = computed(() => Boolean(this.tempSelectedUserRole()) && this.session.isChanged());
  protected readonly isOfSpecialists = computed(() => this.selectedOption() === UserRoleLabel.HealthSpecialist);

  protected readonly searchText = signal('');
  protected readonly filterStatus = signal<(typeof filterStatusList)[number]>(UserStatus.All);
  protected readonly associatedTags = signal<TagRecord[]>([]);
  protected readonly linkedProcedures = signal<LinkedProcedure[]>([]);

  /** While a user is edited, another filter would take the user away. */
  protected readonly disableFilter = this.session.isEditing;
  protected readonly showToggleButton = signal(true);
  protected readonly showFilterOptions = signal(false);
  protected readonly requestRefreshSubject = new Subject<void>();

  constructor() {
    // If the features could not be read, show the administrators, whom every organization has. The service has already
    // told the user about the failure.
    void this.features
      .setFeatureFlags()
      .then(() => this.selectedOption.update((role) => role ?? UserRoleLabel.Administrator));
  }

  /** Whether leaving would lose edits. */
  canDeactivate(): boolean {
    return this.session.isChanged();
  }

  protected inviteUser(): void {
    if (this.selectedOption()) this.invitation().showModal();
  }

  protected refreshAfter(invited: UserRoleLabel): void {
    if (invited === this.selectedOption()) this.requestRefreshSubject.next();
  }

  // Roles

  protected onSelected(role: UserRoleLabel): void {
    this.tempSelectedUserRole.set(role);
    if (!this.canDeactivate()) this.switchToSelectedRole();
  }

  protected switchToSelectedRole(): void {
    const role = this.tempSelectedUserRole();
    const isSame = role === this.selectedOption();
    this.tempSelectedUserRole.set(undefined);
    this.session.end();
    this.selectedOption.set(role);
    this.showToggleButton.set(true);
    this.resetFilter();
    // The list of another role begins unfiltered by itself.
    if (isSame) this.getFilteredList();
  }

  protected sort(): void {
    this.list()?.sortByName();
  }

  protected stayOnCurrentRole(): void {
    this.tempSelectedUserRole.set(undefined);
  }

  // Filter

  protected search(text: string): void {
    this.searchText.set(text);
    this.getFilteredList();
  }

  protected filterByStatus(status: (typeof filterStatusList)[number]): void {
    this.filterStatus.set(status);
    this.getFilteredList();
  }

  protected filterByTags(tags: TagRecord[]): void {
    this.associatedTags.set([...tags]);
    this.getFilteredList();
  }

  protected filterByProcedures(procedures: LinkedProcedure[]): void {
    this.linkedProcedures.set(procedures);
    this.getFilteredList();
  }

  private getFilteredList(): void {
    const status = this.filterStatus();
    this.list()?.filter({
      emailORName: this.searchText(),
      status: status === UserStatus.All ? '' : status,
      procedures: this.linkedProcedures().map(({ procedureId }) => procedureId),
      tags: this.associatedTags().map(({ id }) => id),
    });
  }

  private resetFilter(): void {
    this.searchText.set('');
    this.filterStatus.set(UserStatus.All);
    this.associatedTags.set([]);
    this.linkedProcedures.set([]);
  }
}
