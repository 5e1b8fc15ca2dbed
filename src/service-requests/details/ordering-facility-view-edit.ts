import { Component, computed, viewChild } from '@angular/core';
import { isSameZone } from '../../core/time/zones';
import { UiKitModule } from '../../kit/angular';
import { MapComponent } from '../../maps/map';
import type { SelectedCoordinate } from '../../maps/map-service';
import { setFieldText } from './field-values';
import { SectionEditor } from './section-editor';
import { SectionFieldsComponent } from './section-fields';

/** The ordering facility. Its address also is that of the place, so it may be changed exactly when the place may. */
@Component({
  selector: 'app-ordering-facility-view-edit',
  imports: [MapComponent, SectionFieldsComponent, UiKitModule],
  template: `
    @if (isMapShown()) {
      <vx-accordion expanded label="Facility Location">
        <app-map
          [coordinates]="initialLocation()"
          [isRequesterDetailsEditable]="isRequesterDetailsEditable()"
          (picked)="getSelectedLocationFromMap($event)"
        />
      </vx-accordion>
    }
    <app-section-fields heading="Ordering Facility" [editor]="this" />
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
export class OrderingFacilityViewEditComponent extends SectionEditor {
  readonly section = 'orderingFacility';
  readonly isOrderingFacilityFormTouched = this.isTouched;
  readonly mapComponent = viewChild(MapComponent);

  protected readonly isMapShown = computed(
    () => this.editCrucialFields() && Boolean(this.config()?.address?.isEditable),
  );
  protected readonly initialLocation = computed(() => {
    const { latitude, longitude } = this.selectedRequest().facilityLocation ?? {};
    return { latitude, longitude };
  });

  protected getSelectedLocationFromMap({ lat, long, address = '', timeZoneInfo, isGiven }: SelectedCoordinate): void {
    this.initialUserDetails().edit((request) => {
      const before = request.facilityLocation;
      // What the user has typed stays until another place is picked.
      const shown = (isGiven && before?.address) || address;
      // The map tells a zone by today's clocks; as long as it is the same one, the stored words about it stay.
      const isOtherZone = timeZoneInfo && !isSameZone(timeZoneInfo.id, before?.timeZoneInfo?.id ?? '');
      request.facilityLocation = {
        ...before,
        latitude: lat,
        longitude: long,
        address: shown,
        ...(shown !== before?.address && { lastTimeUpdatedLocation: new Date().toISOString() }),
        timeZoneInfo: isOtherZone ? timeZoneInfo : before!.timeZoneInfo,
      };
      setFieldText(request, { section: 'orderingFacility', key: 'address' }, shown);
    });
    // Addresses of a map are not held to the rule for typed ones.
    if (!isGiven) this.marks.clear('orderingFacility_address');
  }
}
