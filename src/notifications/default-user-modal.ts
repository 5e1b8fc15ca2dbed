import { Component, computed, input, output, signal } from '@angular/core';
import { UserRole, UserRoleLabel, type VendorOrganizationRecord } from '../core/records/users';
import { kitElements } from '../kit/angular';
import { SettingListComponent, type SettingToggleEvent, switchChannel } from './setting-list';

/** A switch in the settings of one role. `tab` is the role's index in the organization's list. */
export interface RoleSettingToggleEvent extends SettingToggleEvent {
  tab: number;
}

type Organization = Pick<VendorOrganizationRecord, 'organizationSettings'>;

/** Applies a pressed switch to an organization's record, or to a draft of its settings. */
export function switchRoleChannel({ organizationSettings }: Organization, event: RoleSettingToggleEvent): void {
  switchChannel(organizationSettings[event.tab]!.settings, event);
}

const tabs = [
  { id: UserRole.Requester, label: UserRoleLabel.Requester, position: 1 },
  { id: UserRole.HealthSpecialist, label: UserRoleLabel.HealthSpecialist, position: 0 },
];

/**
 * The notification settings for new users of an organization, with one tab for each role. The owner applies the
 * switches with `switchRoleChannel`, and saves.
 */
@Component({
  selector: 'app-default-user-modal',
  imports: [kitElements, SettingListComponent],
  template: `
    <vx-switch aria-label="Role" [stretch]="!isDesktop()">
      @for (tab of tabs; track tab.id) {
        <vx-switch-item
          [id]="tab.id"
          [label]="tab.label"
          [active]="selectedOption() === tab.position"
          (click)="selectedOption.set(tab.position)"
        />
      }
    </vx-switch>
    <app-setting-list
      [notificationSettings]="selected()"
      [pending]="pendingHere()"
      (save)="save.emit({ ...$event, tab: selectedOption() })"
    />
  `,
  styles: `
    :host {
      display: grid;
      gap: 0.5rem;
      justify-items: start;
    }
    :host(.narrow) {
      margin: 1rem;
    }
    app-setting-list {
      width: 100%;
    }
  `,
  host: { '[class.narrow]': '!isDesktop()' },
})
export class DefaultUserModalComponent {
  readonly organization = input<Organization>();
  readonly isDesktop = input(false);
  /** The pressed switches that are being saved. */
  readonly pending = input<readonly RoleSettingToggleEvent[]>([]);
  readonly save = output<RoleSettingToggleEvent>();

  protected readonly tabs = tabs;
  protected readonly selectedOption = signal(1);
  protected readonly pendingHere = computed(() => this.pending().filter(({ tab }) => tab === this.selectedOption()));
  protected readonly selected = computed(() => this.organization()?.organizationSettings?.[this.selectedOption()]);
}
