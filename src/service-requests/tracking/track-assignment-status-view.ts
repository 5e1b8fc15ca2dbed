import { Component, input } from '@angular/core';
import type { ServiceRequest } from '../../core/records/service-requests';
import { MilesPipe } from '../../core/ui/pipes/miles-pipe';
import { kitElements } from '../../kit/angular';
import { TrackComponent } from './track';

/** The tracker with its title, and for administrators the mileage of the trip. */
@Component({
  selector: 'app-track-assignment-status-view',
  imports: [MilesPipe, kitElements, TrackComponent],
  template: `
    <vx-grid fitContent id="trackerDiv">
      <vx-text columns="12" size="title-1" role="heading" aria-level="3">Track Assignment Status</vx-text>
      <app-track columns="12" [selectedRequest]="selectedRequest()" />
    </vx-grid>
    @if (showMileage() && componentUsedIn() === 'serviceRequestAdmin') {
      @if (selectedRequest()?.facilityLocation?.distanceInMiles; as miles) {
        <vx-grid fitContent class="mileage">
          <vx-text columns="12" size="title-1" role="heading" aria-level="3">Mileage</vx-text>
          <vx-input-text columns="4" col-m="6" col-s="12" label="Estimated" readonly [value]="miles | miles" />
        </vx-grid>
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .mileage {
      margin-top: 1.25rem;
    }
  `,
})
export class TrackAssignmentStatusViewComponent {
  readonly selectedRequest = input<ServiceRequest | null>();
  /** Whether the assigned health specialist tracks mileage. */
  readonly showMileage = input<boolean | null>(false);
  readonly componentUsedIn = input<'serviceRequestAdmin' | 'serviceRequestRequester'>();
}
