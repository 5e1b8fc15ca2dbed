import { booleanAttribute, Component, inject, input } from '@angular/core';
import { ScreenMode } from '../state/frame/screen-mode';

/**
 * The last line of every record that is being written: what gives it up, and at the right end what keeps it. It stays in
 * sight at the lower edge of whatever scrolls around it. `inBar` leaves narrow windows to the pair of icons in their bar.
 *
 *     <app-record-foot>
 *       <vx-button label="Cancel" color="tertiary" … />
 *       <vx-button label="Save" [appSaves]="session" … />
 *     </app-record-foot>
 */
@Component({
  selector: 'app-record-foot',
  host: { '[hidden]': 'inBar() && !screen.isDesktopView' },
  template: '<ng-content />',
  styles: `
    :host {
      position: sticky;
      z-index: 1;
      bottom: 0;
      display: flex;
      flex: none;
      justify-content: flex-end;
      gap: 0.5rem;
      padding: 0.75rem 1rem;
      border-top: 0.0625rem solid rgba(var(--ui-1), var(--opacity-6));
      background: var(--base-3);
    }
    :host([hidden]) {
      display: none;
    }
  `,
})
export class RecordFootComponent {
  protected readonly screen = inject(ScreenMode);
  readonly inBar = input(false, { transform: booleanAttribute });
}
