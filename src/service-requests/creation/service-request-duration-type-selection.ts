import { Component, computed, input, model } from '@angular/core';
import type { ServiceRequestDurationType } from '../../core/records/order-forms';
import { ServiceRequestConstants } from '../../core/records/service-request-constants';
import { kitElements } from '../../kit/angular';

const labels = ServiceRequestConstants.SERVICE_REQUEST_DURATION_TYPE_LABEL;
const tooltips = ServiceRequestConstants.SERVICE_REQUEST_DURATION_TYPE_TOOLTIP;

const choices = [
  {
    type: 'procedureBasedRequest',
    id: 'procedure-based-radio-button',
    label: labels.procedureBasedDurationLabel,
    informationId: 'procedureBasedDurationInformation',
    tooltip: tooltips.procedureBasedDurationTooltip,
  },
  {
    type: 'shiftBasedRequest',
    id: 'shift-based-radio-button',
    label: labels.shiftBasedDurationLabel,
    informationId: 'shiftBasedDurationInformation',
    tooltip: tooltips.shiftBasedDurationTooltip,
  },
] as const;

/**
 * Choice whether a request lasts as long as its procedures or as its shifts. Offers only what the order form allows.
 */
@Component({
  selector: 'app-service-request-duration-type-selection',
  imports: [kitElements],
  template: `
    <vx-radio-group horizontal aria-label="Duration">
      @for (choice of offered(); track choice.type) {
        <div>
          <vx-radio-button
            [id]="choice.id"
            [label]="choice.label"
            [active]="selectedServiceRequestDurationType()[choice.type]"
            (userChange)="changeServiceRequestDurationType(choice.type)"
          />
          <!-- Keys show the text as they reach the icon, fingers as they press it. -->
          <vx-icon
            button
            icon="information"
            size="s"
            [id]="choice.informationId"
            [attr.aria-label]="'About ' + choice.label"
            [attr.aria-description]="choice.tooltip"
            (click)="hint.visible = true"
          />
          <vx-tooltip
            #hint
            [target]="choice.informationId"
            placement="bottom"
            [title]="choice.label"
            [label]="choice.tooltip"
          />
        </div>
      }
    </vx-radio-group>
  `,
  styles: `
    div {
      display: flex;
      gap: 0.5rem;
      align-items: center;
    }
    vx-tooltip {
      width: 300px;
    }
  `,
})
export class ServiceRequestDurationTypeSelectionComponent {
  /** The types that the order form allows. Without this, only the procedure-based one. */
  readonly orderFormConfiguredServiceRequestDurationType = input<ServiceRequestDurationType | null>();
  /** The chosen type. */
  readonly selectedServiceRequestDurationType = model.required<ServiceRequestDurationType>();

  protected readonly offered = computed(() => {
    const allowed = this.orderFormConfiguredServiceRequestDurationType();
    return choices.filter(({ type }) => (allowed ? allowed[type] : type === 'procedureBasedRequest'));
  });

  protected changeServiceRequestDurationType(type: keyof ServiceRequestDurationType): void {
    this.selectedServiceRequestDurationType.set({
      procedureBasedRequest: type === 'procedureBasedRequest',
      shiftBasedRequest: type === 'shiftBasedRequest',
    });
  }
}
