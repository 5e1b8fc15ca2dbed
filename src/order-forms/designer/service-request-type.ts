import { Component, input, output } from '@angular/core';
import type { ServiceRequestDurationType } from '../../core/records/order-forms';
import { ServiceRequestConstants } from '../../core/records/service-request-constants';
import { kitElements } from '../../kit/angular';

const { procedureBasedDurationLabel, shiftBasedDurationLabel } =
  ServiceRequestConstants.SERVICE_REQUEST_DURATION_TYPE_LABEL;

/** Which duration types the requests of a form may have: one of them at least. */
@Component({
  selector: 'app-service-request-type',
  imports: [kitElements],
  template: `
    @for (type of types; track type.key) {
      <div>
        <vx-text>{{ type.label }}</vx-text>
        <vx-toggle
          label=""
          [id]="type.key"
          [attr.aria-label]="type.label"
          [active]="serviceRequestType()[type.key]"
          [disabled]="type.key === 'procedureBasedRequest' && !serviceRequestType().shiftBasedRequest"
          (userChange)="change(type.key, $event)"
        />
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 0.75rem;
      max-width: 20rem;
      padding: 1rem 0;
    }
    /* Aligned with the cells of the table above. Phones have no such table. */
    @media (min-width: 48rem) {
      :host {
        max-width: 14rem;
        padding-inline: 1rem;
      }
    }
    div {
      display: flex;
      align-items: center;
      justify-content: space-between;
    }
  `,
})
export class ServiceRequestTypeComponent {
  readonly serviceRequestType = input.required<ServiceRequestDurationType>();
  readonly selectedServiceRequestType = output<ServiceRequestDurationType>();

  protected readonly types = [
    { key: 'procedureBasedRequest', label: procedureBasedDurationLabel },
    { key: 'shiftBasedRequest', label: shiftBasedDurationLabel },
  ] as const;

  protected change(key: keyof ServiceRequestDurationType, isOn: boolean): void {
    const type = { ...this.serviceRequestType(), [key]: isOn };
    this.selectedServiceRequestType.emit({
      ...type,
      procedureBasedRequest: type.procedureBasedRequest || !type.shiftBasedRequest,
    });
  }
}
