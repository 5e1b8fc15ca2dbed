import { inject, Injectable } from '@angular/core';
import { environment } from '../core/environment';
import { AppConstants } from '../core/records/app-constants';
import { appointmentOf } from '../core/records/appointment-span';
import { getFacilityAddressFromFormData } from '../core/records/form-data';
import type { ServiceRequest } from '../core/records/service-requests';
import { CalendarExportService } from './calendar-export-service';
import { DeviceCalendar, type DeviceCalendarEvent } from './device-calendar';

/** Copies a health specialist's appointments into the calendar of the phone. In a browser all of it does nothing. */
@Injectable({ providedIn: 'root' })
export class CalendarExportHelper {
  private readonly exports = inject(CalendarExportService);
  private readonly calendar = inject(DeviceCalendar);

  async exportIndividualServiceRequest(request: ServiceRequest): Promise<void> {
    for (const event of this.eventOf(request)) await this.exports.individualExportEventToLocalCalendar(event);
  }

  async deleteIndividualServiceRequest(request: ServiceRequest): Promise<void> {
    for (const event of this.eventOf(request)) await this.exports.deleteIndividualEvent(event);
  }

  /** Writes the application's calendar anew: what was cancelled, moved or handed back goes from it, with its alarm. */
  async exportServiceRequestList(requests: readonly ServiceRequest[]): Promise<void> {
    await this.exports.bulkExportEventsToLocalCalendar(this.convertServiceRequestListToCalendarEventDetails(requests));
  }

  /** The events of the appointments that are still to come or under way. */
  convertServiceRequestListToCalendarEventDetails(requests: readonly ServiceRequest[]): DeviceCalendarEvent[] {
    return requests
      .filter(({ status }) => status !== 'Cancelled' && status !== 'Rejected')
      .flatMap((request) => this.eventOf(request))
      .filter(({ endDate }) => endDate.getTime() > Date.now());
  }

  /** The calendar event of a request. Empty for a request without a start. */
  private eventOf(request: ServiceRequest): [DeviceCalendarEvent] | [] {
    const span = appointmentOf(request);
    if (!span) return [];
    const options = {
      ...this.calendar.defaultOptions(),
      calendarName: AppConstants.OrvantaCalendarName,
      url: environment.siteURL,
    };
    return [
      {
        title: `Orvanta-${request.customUniqueRequestId}`,
        location: getFacilityAddressFromFormData(request),
        notes: '',
        startDate: new Date(span.from),
        endDate: new Date(span.to),
        options,
      },
    ];
  }
}
