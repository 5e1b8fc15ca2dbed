import { Component, computed, inject } from '@angular/core';
import { kitElements } from '../../kit/angular';
import { MapComponent } from '../../maps/map';
import type { SelectedCoordinate } from '../../maps/map-service';
import { placeOnMap } from '../../order-forms/facility-place';
import { setFieldText } from './field-values';
import { RequestSession } from './request-session';
import { SectionFieldsComponent } from './section-fields';

/** The ordering facility. Its address is also that of the request's place, so both may be changed at the same times. */
@Component({
  selector: 'app-ordering-facility-view-edit',
  imports: [MapComponent, SectionFieldsComponent, kitElements],
  template: `
    @if (isMapShown()) {
      <vx-accordion expanded label="Facility Location">
        <app-map
          [isRequesterDetailsEditable]="true"
          [coordinates]="initialLocation()"
          (placing)="session.waitFor($event)"
          (picked)="takePlace($event)"
        />
      </vx-accordion>
    }
    <app-section-fields heading="Ordering Facility" section="orderingFacility" />
  `,
  styles: `
    :host {
      display: grid;
      gap: 1.25rem;
    }
    app-map {
      height: 500px;
    }
  `,
})
export class OrderingFacilityViewEditComponent {
  protected readonly session = inject(RequestSession);

  protected readonly isMapShown = computed(
    () =>
      this.session.editCrucialFields() &&
      Boolean(this.session.loaded()?.orderFormDetails?.configFormDataObj?.orderingFacility?.address?.isEditable),
  );
  protected readonly initialLocation = computed(() => {
    const { latitude, longitude } = this.session.loaded()?.facilityLocation ?? {};
    return { latitude, longitude };
  });

  protected takePlace(report: SelectedCoordinate): void {
    // The map starts by reporting the place that the request already has.
    if (report.isGiven) return;
    this.session.edit((request) => {
      const place = placeOnMap(request.facilityLocation, report);
      request.facilityLocation = place;
      setFieldText(request, { section: 'orderingFacility', key: 'address' }, place.address);
      request.mapAddress = place.address;
    });
  }
}
