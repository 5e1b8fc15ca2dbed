import { Component, computed, effect, inject, input, viewChild } from '@angular/core';
import type { ServiceRequest } from '../../core/records/service-requests';
import { isSameZone } from '../../core/time/zones';
import { UiKitModule } from '../../kit/angular';
import { MapComponent } from '../../maps/map';
import { MapService, type SelectedCoordinate } from '../../maps/map-service';
import type { CatalogueField } from '../../order-forms/order-form-fields';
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
  private readonly map = inject(MapService);

  /** Whether the place may be changed. */
  readonly editCrucialFields = input(false);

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

  constructor() {
    super();
    effect((onCleanup) => {
      if (!this.isMapShown()) return;
      // The map would find another address for the point, or take the one that a form before has left.
      this.map.address = this.selectedRequest().facilityLocation?.address ?? null;
      onCleanup(() => (this.map.address = null));
    });
  }

  override modeOf(field: CatalogueField): 'read' | 'edit' | null {
    if (field.key !== 'address') return super.modeOf(field);
    if (this.isMapShown()) return 'edit';
    return this.storedText(field) ? 'read' : null;
  }

  override hint({ key }: CatalogueField): string | undefined {
    const zone = this.request().facilityLocation?.timeZoneInfo?.displayName;
    return key === 'address' && zone ? `Facility Time Zone: ${zone}` : undefined;
  }

  protected override write(request: ServiceRequest, field: CatalogueField, text: string): void {
    super.write(request, field, text);
    if (field.key === 'address' && request.facilityLocation) request.facilityLocation.address = text;
  }

  protected getSelectedLocationFromMap({ lat, long, address = '', timeZoneInfo }: SelectedCoordinate): void {
    this.initialUserDetails().edit((request) => {
      const before = request.facilityLocation;
      const isMoved = address !== before?.address;
      // The map tells a zone by today's clocks; as long as it is the same one, the stored words about it stay.
      const isOtherZone = timeZoneInfo && !isSameZone(timeZoneInfo.id, before?.timeZoneInfo?.id ?? '');
      request.facilityLocation = {
        ...before,
        latitude: lat,
        longitude: long,
        address,
        ...(isMoved && { lastTimeUpdatedLocation: new Date().toISOString() }),
        timeZoneInfo: isOtherZone ? timeZoneInfo : before!.timeZoneInfo,
      };
      setFieldText(request, { section: 'orderingFacility', key: 'address' }, address);
    });
  }
}
