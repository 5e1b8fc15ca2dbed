import { Component, computed, input } from '@angular/core';
import type { OrderFormSection, ServiceRequestDurationType } from '../../core/records/order-forms';
import { kitElements } from '../../kit/angular';
import { appointmentRows } from '../appointment-rows';

/** The dates and times that requesters will enter, for each duration type of the form. Nobody enters them here. */
@Component({
  selector: 'app-appointment-preview',
  imports: [kitElements],
  template: `
    @for (block of blocks(); track block.title) {
      <vx-text size="title-1">{{ block.title }}</vx-text>
      @for (row of block.rows; track $index) {
        @if (row.heading) {
          <vx-text size="title-2" color="secondary">{{ row.heading }}</vx-text>
        }
        <vx-grid fitContent spacing="l">
          @for (field of row.fields; track field.key) {
            @if (field.isTime) {
              <vx-input-text
                columns="6"
                col-m="12"
                col-s="12"
                readonly
                disabled
                [id]="'appointmentDetail-' + field.key"
                [label]="field.label"
                [mandatory]="field.isRequired"
              />
            } @else {
              <vx-datepicker
                columns="6"
                col-m="12"
                col-s="12"
                readonly
                disabled
                [id]="'appointmentDetail-' + field.key"
                [label]="field.label"
                [mandatory]="field.isRequired"
              />
            }
          }
        </vx-grid>
      }
      @if (block.isShift) {
        <vx-input-text readonly disabled label="Shift Duration" />
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: 0.75rem;
      margin-bottom: 1.25rem;
    }
  `,
})
export class AppointmentPreviewComponent {
  readonly durationType = input.required<ServiceRequestDurationType>();
  readonly section = input.required<OrderFormSection>();

  protected readonly blocks = computed(() => {
    const { procedureBasedRequest, shiftBasedRequest } = this.durationType();
    return [
      ...(procedureBasedRequest ? [{ title: 'Procedure-based Duration ', isShift: false }] : []),
      ...(shiftBasedRequest ? [{ title: 'Shift-based Duration ', isShift: true }] : []),
    ].map((block) => ({ ...block, rows: appointmentRows(block.isShift, this.section()) }));
  });
}
