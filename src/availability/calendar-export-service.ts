import { inject, Injectable } from '@angular/core';
import { AppConstants } from '../core/records/app-constants';
import { Device } from '../core/state/frame/device';
import { DeviceCalendar, type DeviceCalendarEvent, type DeviceCalendarRecord } from './device-calendar';

const calendarName = AppConstants.OrvantaCalendarName;

/** Keeps events in a calendar of the application's own on the phone. Failures are logged and not shown. */
@Injectable({ providedIn: 'root' })
export class CalendarExportService {
  private readonly calendar = inject(DeviceCalendar);
  private readonly device = inject(Device);

  /** Replaces the application's calendar by a new one that holds only these events. */
  async bulkExportEventsToLocalCalendar(events: readonly DeviceCalendarEvent[]): Promise<void> {
    await this.calendar.ready;
    if (await this.checkOrvantaCalendarExists()) {
      try {
        await this.deleteCalendar(calendarName);
      } catch (error) {
        console.error(error);
        return;
      }
    }
    await this.createLocalCalendarEventsForAcceptedAppointments(events, await this.createCalendar());
  }

  /** Lets the user check the event before the phone stores it. */
  async individualExportEventToLocalCalendar(event: DeviceCalendarEvent): Promise<void> {
    await this.calendar.ready;
    const id = (await this.checkOrvantaCalendarExists())?.id ?? (await this.createCalendar());
    await this.log('Exported', () => this.calendar.createEventInteractively(this.within(id, event)));
  }

  /** Android searches all calendars, because there the user can choose another one while checking the event. */
  async deleteIndividualEvent(event: DeviceCalendarEvent): Promise<void> {
    const named = this.device.isNativeMobileAppOn('ios') ? event.options.calendarName : undefined;
    await this.log('Deleted', async () => (await this.calendar.deleteEvent(event, named)).join(', '));
  }

  async checkOrvantaCalendarExists(): Promise<DeviceCalendarRecord | undefined> {
    return (await this.listCalendars()).find(({ name }) => name === calendarName);
  }

  /** Adds the events one after another. If one fails, the others are added all the same. */
  async createLocalCalendarEventsForAcceptedAppointments(
    events: readonly DeviceCalendarEvent[],
    calendarId: string,
  ): Promise<void> {
    for (const event of events) {
      await this.log('Exported', () => this.calendar.createEvent(this.within(calendarId, event)));
    }
  }

  createCalendar(name = calendarName): Promise<string> {
    return this.calendar.createCalendar(name);
  }

  deleteCalendar(name: string): Promise<void> {
    return this.calendar.deleteCalendar(name);
  }

  listCalendars(): Promise<DeviceCalendarRecord[]> {
    return this.calendar.listCalendars();
  }

  private within(id: string, event: DeviceCalendarEvent): DeviceCalendarEvent {
    const place = this.device.isNativeMobileAppOn('android') ? { calendarId: Number(id) } : { id };
    return { ...event, options: { ...event.options, ...place } };
  }

  private async log(done: string, act: () => Promise<string | null>): Promise<void> {
    try {
      const id = await act();
      // eslint-disable-next-line no-console -- the phone's log tells support what was exported
      if (this.device.isNativeMobileApp()) console.log(`${done} Successfully with event id:`, id);
    } catch (error) {
      console.error(error);
    }
  }
}
