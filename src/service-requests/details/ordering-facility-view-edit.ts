import { Component, computed, inject } from '@angular/core';
import { isSameZone } from '../../core/time/zones';
import { UiKitModule } from '../../kit/angular';
import { MapComponent } from '../../maps/map';
import type { SelectedCoordinate } from '../../maps/map-service';
import { setFieldText } from './field-values';
import { RequestSession } from './request-session';
import { SectionFieldsComponent } from './section-fields';

/** The ordering facility. Its address also is that of the place, so it may be changed exactly when the place may. */
@Component({
  selector: 'app-ordering-facility-view-edit',
  imports: [MapComponent, SectionFieldsComponent, UiKitModule],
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

  protected takePlace({ lat, long, address = '', timeZoneInfo, isGiven }: SelectedCoordinate): void {
    // The map tells first what the request holds already.
    if (isGiven) return;
    this.session.edit((request) => {
      const before = request.facilityLocation;
      // The map tells a zone by today's clocks; as long as it is the same one, the stored words about it stay.
      const isOtherZone = timeZoneInfo && !isSameZone(timeZoneInfo.id, before?.timeZoneInfo?.id ?? '');
      request.facilityLocation = {
        ...before,
        latitude: lat,
        longitude: long,
        address,
        ...(address !== before?.address && { lastTimeUpdatedLocation: new Date().toISOString() }),
        timeZoneInfo: isOtherZone ? timeZoneInfo : before!.timeZoneInfo,
      };
      setFieldText(request, { section: 'orderingFacility', key: 'address' }, address);
      request.mapAddress = address;
    });
  }
}
