import { Component, computed, input, output } from '@angular/core';
import type { UserRecord } from '../../core/records/users';
import { writeLocal } from '../../core/time/texts';
import { kitElements } from '../../kit/angular';

/** When somebody was invited, the last time first. It exists while it is open. */
@Component({
  selector: 'app-invitation-log',
  imports: [kitElements],
  template: `
    <vx-modal label="Invitation Logs" modalWidth="350px" modalHeight="301px" sticky visible>
      <p>Number of times invited: {{ user().invitationHistory?.length }}</p>
      <vx-table>
        <vx-table-row slot="header">
          <vx-table-head unsortable columns="12">Invited On</vx-table-head>
          <vx-table-head unsortable columns="12">Time</vx-table-head>
        </vx-table-row>
        @for (entry of entries(); track $index) {
          <vx-table-row readonly>
            <vx-table-cell columns="12">{{ entry.day }}</vx-table-cell>
            <vx-table-cell columns="12">{{ entry.time }}</vx-table-cell>
          </vx-table-row>
        }
      </vx-table>
      <vx-button closes slot="footer" label="Close" (click)="closed.emit()" />
    </vx-modal>
  `,
  styles: `
    p {
      margin: 0 0 0.75rem;
    }
  `,
})
export class InvitationLogComponent {
  readonly user = input.required<UserRecord>();
  readonly closed = output<void>();

  protected readonly entries = computed(() =>
    (this.user().invitationHistory ?? [])
      .map((moment) => ({ day: writeLocal(moment, 'MMM-DD-YYYY'), time: writeLocal(moment, 'h:mm A') }))
      .reverse(),
  );
}
