import { booleanAttribute, Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { closedInvitations } from '../core/stored/person-store';
import { StoredState } from '../core/stored/stored-state';
import { VxuiNotificationService } from '../core/state/frame/vxui-notification-service';
import { kitElements } from '../kit/angular';
import { PushNotificationService } from './push-notification-service';

/** Offers push messages to specialists whose browser has yet to ask, which it does only after a click. */
@Component({
  selector: 'app-push-invitation',
  imports: [kitElements],
  template: `
    @if (isShown()) {
      <div>
        Get offers on this device
        <button type="button" class="link" [disabled]="isAsking()" (click)="allow()">Allow</button>
        @if (closable()) {
          <vx-icon button size="s" icon="cancel" aria-label="Close: Get offers on this device" (click)="close()" />
        }
      </div>
    }
  `,
  styleUrl: '../core/ui/link.css',
  styles: `
    div {
      display: flex;
      gap: 0.75rem;
      align-items: center;
      padding-block: 0.5rem;
    }
  `,
})
export class PushInvitationComponent implements OnInit {
  private readonly push = inject(PushNotificationService);
  private readonly notices = inject(VxuiNotificationService);
  private readonly person = inject(StoredState).user()?.id ?? '';

  /** Whether people can close it for good. In the settings it stays, for those who change their mind. */
  readonly closable = input(false, { transform: booleanAttribute });
  private readonly isOpen = signal(false);
  protected readonly isAsking = signal(false);
  protected readonly isShown = computed(() => this.isOpen() && this.push.permission() === 'default');

  async ngOnInit(): Promise<void> {
    this.isOpen.set(!this.closable() || !(await closedInvitations.of(this.person)));
  }

  protected async allow(): Promise<void> {
    if (this.isAsking()) return;
    this.isAsking.set(true);
    await this.push.switchOn().catch((error: unknown) => console.error(error));
    this.isAsking.set(false);
    if (this.push.permission() === 'granted' && !this.push.pushNotificationsRegistered) {
      this.notices.showErrorNotification(
        'This device could not be registered for offers. It tries again when you open the application the next time.',
      );
    }
  }

  protected async close(): Promise<void> {
    this.isOpen.set(false);
    await closedInvitations.keep(this.person, true);
  }
}
