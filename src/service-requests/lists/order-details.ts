import { Component, computed } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { ServiceRequestOrderView } from '../../core/records/service-requests';
import { pageStateOf } from '../../core/state/frame/page-state';
import { writeLocal } from '../../core/time/texts';
import { ComponentWrapperComponent } from '../../core/ui/component-wrapper';
import { PageBarDirective } from '../../core/ui/page-bar';
import { kitElements } from '../../kit/angular';
import { injectAddressedRequest } from './addressed-request';

type Order = Partial<ServiceRequestOrderView>;

const fields: readonly { label: string; id: string; width: 6 | 12; text: (order: Order) => string | undefined }[] = [
  { label: 'Service Type', id: 'txtServiceType', width: 12, text: ({ services }) => [services].flat().join(', ') },
  { label: 'Site Location', id: 'txtSiteLocation', width: 12, text: ({ address }) => address?.country },
  { label: 'Date', id: 'txtDate', width: 12, text: ({ appointmentDate }) => writeLocal(appointmentDate, 'M/D/YY') },
  { label: 'Start Time', id: 'txtStartTime', width: 6, text: ({ startTime }) => writeLocal(startTime, 'h:mm A') },
  { label: 'End Time', id: 'txtEndTime', width: 6, text: ({ endTime }) => writeLocal(endTime, 'h:mm A') },
  { label: 'Status', id: 'txtStatus', width: 12, text: ({ status }) => status },
  { label: 'Address Line 1', id: 'txtAddress1', width: 12, text: ({ address }) => address?.addressLine1 },
  { label: 'Address Line 2', id: 'txtAddress2', width: 12, text: ({ address }) => address?.addressLine2 },
  { label: 'City', id: 'txtCity', width: 6, text: ({ address }) => address?.city },
  { label: 'State/Province', id: 'txtState', width: 6, text: ({ address }) => address?.state },
  { label: 'Postal Code', id: 'txtPostalCode', width: 12, text: ({ address }) => address?.zipCode },
  { label: 'Contact No', id: 'txtContactNo', width: 12, text: ({ contactNo }) => contactNo },
  { label: 'Additional Details', id: 'txtAddDetails', width: 12, text: ({ note }) => note },
];

/** A page of its own for one order, which can only be read there. */
@Component({
  selector: 'app-order-details',
  imports: [ComponentWrapperComponent, PageBarDirective, RouterLink, kitElements],
  template: `
    <ng-container *appPageBar="'My Order'; menu: false">
      <vx-icon slot="left" id="cancelIcon" button icon="cancel" aria-label="Cancel" routerLink="../../orders" />
      <vx-icon
        slot="right"
        id="notification-settings"
        button
        icon="settings"
        aria-label="Settings"
        routerLink="../../settings"
      />
    </ng-container>
    <app-component-wrapper [state]="state()">
      <vx-card id="grdServiceRequestDetails">
        <vx-grid fitContent>
          @for (field of fields; track field.id) {
            <vx-input-text
              readonly
              [attr.columns]="field.width"
              [id]="field.id"
              [label]="field.label"
              [value]="field.text(order())"
            />
          }
        </vx-grid>
      </vx-card>
    </app-component-wrapper>
  `,
  styles: `
    :host {
      display: block;
      padding: 1rem;
    }
  `,
})
export class OrderDetailsComponent {
  protected readonly fields = fields;
  private readonly request = injectAddressedRequest('../../orders');
  protected readonly order = computed((): Order => this.request() ?? {});
  protected readonly state = computed(() => pageStateOf(this.request()));
}
