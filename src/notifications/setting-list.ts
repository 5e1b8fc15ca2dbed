import { Component, computed, input, output } from '@angular/core';
import type { NotificationChannels, NotificationTopicSetting } from '../core/records/notifications';
import { type OrganizationRoleSettings, UserRole } from '../core/records/users';
import { kitElements } from '../kit/angular';

/** A pressed switch and its new value. */
export interface SettingToggleEvent {
  /** The index of the topic. */
  index: number;
  key: keyof NotificationChannels;
  value: boolean;
}

/** Applies a pressed switch to a list of topics. */
export function switchChannel(settings: NotificationTopicSetting[], { index, key, value }: SettingToggleEvent): void {
  settings[index]!.notificationType[key] = value;
}

/** The topics of a role, with the stored channels. Stored topics are found by their titles. */
export function mergeTopics(
  topics: readonly NotificationTopicSetting[],
  stored: readonly NotificationTopicSetting[] = [],
): NotificationTopicSetting[] {
  return topics.map((topic) => ({
    ...topic,
    notificationType: stored.findLast(({ title }) => title === topic.title)?.notificationType ?? topic.notificationType,
  }));
}

/**
 * The stored topics that the role does not have. A person has one record for all organizations, and may have another
 * role elsewhere.
 */
export function topicsOfOtherRoles(
  topics: readonly NotificationTopicSetting[],
  stored: readonly NotificationTopicSetting[] = [],
): NotificationTopicSetting[] {
  return stored.filter(({ title }) => !topics.some((topic) => topic.title === title));
}

/** Without roles, a channel shows but cannot be switched on yet. */
const channels: { key: keyof NotificationChannels; label: string; roles: readonly UserRole[] }[] = [
  { key: 'email', label: 'Email', roles: Object.values(UserRole) },
  { key: 'ivr', label: 'IVR calls', roles: [] },
  { key: 'push', label: 'Push Notifications', roles: [UserRole.HealthSpecialist] },
  { key: 'sms', label: 'SMS', roles: [] },
];

/** The topics and their channels as switches. The owner applies a pressed one. */
@Component({
  selector: 'app-setting-list',
  imports: [kitElements],
  template: `
    @if (loading()) {
      <vx-spinner overlay label="Loading.." />
    } @else {
      @for (topic of notificationSettings()?.settings; track topic.title; let position = $index) {
        <vx-accordion flat expanded labelRows="auto" [id]="'config-' + position" [label]="topic.title">
          @for (channel of channels(); track channel.key) {
            <div class="channel">
              <vx-text>{{ channel.label }}</vx-text>
              <vx-toggle
                manualControlled
                [id]="topic.id + '-' + channel.key"
                [attr.aria-label]="topic.title + ': ' + channel.label"
                [active]="!channel.isNeverOn && topic.notificationType[channel.key]"
                [disabled]="!channel.isOpen"
                [attr.aria-busy]="isPending(position, channel.key)"
                (pressed)="
                  isPending(position, channel.key) ||
                    save.emit({
                      index: position,
                      key: channel.key,
                      value: !topic.notificationType[channel.key],
                    })
                "
              />
            </div>
          }
          @if (topic.title === commented()) {
            <ng-content />
          }
        </vx-accordion>
        <vx-tooltip delay variation="short" placement="top" [target]="'config-' + position" [label]="topic.title" />
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .channel {
      display: flex;
      gap: 1rem;
      align-items: center;
      justify-content: space-between;
      min-height: 2.5rem;
    }
  `,
})
export class SettingListComponent {
  readonly notificationSettings = input<Pick<OrganizationRoleSettings, 'role' | 'settings'>>();
  readonly loading = input(false);
  /** The pressed switches that are being saved. */
  readonly pending = input<readonly SettingToggleEvent[]>([]);
  /** The title of the topic below whose switches the content stands. */
  readonly commented = input<string>();
  readonly save = output<SettingToggleEvent>();

  protected isPending(index: number, key: string): boolean {
    return this.pending().some((event) => event.index === index && event.key === key);
  }

  protected readonly channels = computed(() => {
    const role = this.notificationSettings()?.role;
    return channels.map(({ key, label, roles }) => ({
      key,
      label,
      isOpen: roles.some((each) => each === role),
      isNeverOn: !roles.length,
    }));
  });
}
