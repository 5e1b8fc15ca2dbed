import { Component, computed, inject, signal } from '@angular/core';
import { WEEKDAY_NAMES } from '../../core/records/app-constants';
import type { AssociatedAdministrator } from '../../core/records/pre-orders';
import { SetValueInTimePickerPipe } from '../../core/ui/pipes/set-value-in-time-picker-pipe';
import { kitElements } from '../../kit/angular';
import { MapComponent } from '../../maps/map';
import type { SelectedCoordinate } from '../../maps/map-service';
import { SearchAdminsComponent } from '../../users/administrator-picker';
import { OvelPreorderConstants } from '../../core/records/preorder-constants';
import {
  formFaults,
  isAddress,
  type PreorderFormEdit,
  type PreorderFormField,
  toFormEdit,
} from './preorder-form-rules';
import { PreorderFormSession } from './preorder-form-session';
import { clockText } from '../preorder-times';

/** What the customer reads. */
const texts = [
  { field: 'sms', label: 'SMS', longest: 320, isRequired: true },
  { field: 'disclaimerMessage', label: 'Disclaimer Message', longest: 500, isRequired: false },
  { field: 'successMessage', label: 'Success Message', longest: 500, isRequired: true },
] as const;

/** The chosen form of pre-orders: what customers can book, where, and what they are told. */
@Component({
  selector: 'app-preview-ovel-orders-form',
  imports: [MapComponent, SearchAdminsComponent, SetValueInTimePickerPipe, kitElements],
  templateUrl: './preview-ovel-orders-form.html',
  styleUrl: './preview-ovel-orders-form.css',
})
export class PreviewOvelOrdersFormComponent {
  protected readonly session = inject(PreorderFormSession);

  protected readonly messages = OvelPreorderConstants.UIErrorMessages;
  protected readonly weekdays = WEEKDAY_NAMES;
  protected readonly texts = texts;
  protected readonly form = this.session.form;
  protected readonly marks = this.session.marks;

  /** Only a place with coordinates can be shown; without one the map waits for the user's. */
  protected readonly point = computed(() => {
    const { latitude, longitude } = this.session.loaded()?.facilityLocation ?? {};
    return latitude === undefined || longitude === undefined ? null : { latitude, longitude };
  });
  /** The map is loaded when somebody first looks for it. */
  protected readonly isMapShown = signal(false);
  private readonly isAddressTyped = signal(false);
  protected readonly hasAddressError = computed(
    () => this.isAddressTyped() && !isAddress(this.form()?.facilityLocation?.address ?? ''),
  );

  protected change<Field extends PreorderFormField>(field: Field, value: PreorderFormEdit[Field]): void {
    this.session.edit((form) => void (form[field] = value));
    this.session.leave(field);
    // What was missing from the start keeps the form from being saved as well.
    const loaded = this.session.loaded();
    if (loaded) for (const missing of formFaults(toFormEdit(loaded)).keys()) this.session.leave(missing);
  }

  /** Start and end are judged together. */
  protected changeTime(field: 'startTime' | 'endTime', time: string): void {
    this.change(field, time);
    this.session.leave('startTime');
    this.session.leave('endTime');
  }

  /** While it is typed, a time stays as the field has it. */
  protected completeTime(field: 'startTime' | 'endTime'): void {
    const time = this.form()?.[field] ?? '';
    if (clockText(time) !== time) this.change(field, clockText(time));
  }

  protected toggleDay(name: string): void {
    const days = this.form()?.days ?? [];
    this.change('days', days.includes(name) ? days.filter((day) => day !== name) : [...days, name]);
  }

  /** Of a colleague who was just chosen the form keeps no more than of the others. */
  protected chooseAdmins(admins: readonly AssociatedAdministrator[]): void {
    this.change(
      'associatedAdmins',
      admins.map(({ id, firstName, lastName, countryCode, contactNumber, address }) => ({
        id,
        firstName,
        lastName,
        countryCode,
        contactNumber,
        address,
      })),
    );
  }

  protected typeAddress(address: string): void {
    this.isAddressTyped.set(true);
    this.change('facilityLocation', { ...this.form()?.facilityLocation, address });
  }

  protected takePlace({ lat, long, address = '', isGiven }: SelectedCoordinate): void {
    // The map tells first what the form holds already.
    if (isGiven) return;
    this.isAddressTyped.set(false);
    this.change('facilityLocation', { latitude: lat, longitude: long, address });
  }
}
