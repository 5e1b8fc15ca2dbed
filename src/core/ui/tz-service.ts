import { ErrorHandler, Injectable, inject, signal } from '@angular/core';
import { BehaviorSubject, first, share, tap } from 'rxjs';
import { UtilsService } from '../clients/utils-service';
import type { TimeZoneInfo } from '../records/order-forms';
import { poll } from '../time/poll';
import { isKnownZone, knownZone } from '../time/texts';
import { deviceZone, isSameClock, isSameZone, storedZone } from '../time/zones';

export interface TimeZoneMappingEntry {
  /** "(UTC+05:30) Kolkata, Mumbai" */
  display: string;
  /** IANA name. */
  Linux: string;
}

/** The zone of a point picked on a map. */
export interface SelectedTimeZone extends TimeZoneInfo {
  /** Its standard name: "India Standard Time". */
  standard: string;
}

/** The texts of zones beside appointment times. */
@Injectable({ providedIn: 'root' })
export class TzService {
  private readonly utils = inject(UtilsService);
  private readonly errorHandler = inject(ErrorHandler);

  readonly timezoneList = new BehaviorSubject<TimeZoneMappingEntry[]>([]);
  private readonly deviceText = signal<string | undefined>(undefined);

  /** Goes on until it succeeds: without the list nobody can choose a zone. */
  private readonly load$ = poll(() => this.utils.getDefaultData<TimeZoneMappingEntry[]>('time-zones-mapping'), {
    onFailure: (error) => this.errorHandler.handleError(error),
  }).pipe(
    first(),
    tap((list) => this.timezoneList.next(list)),
    share(),
  );

  /** The text of this device's zone, once it has been worked out. */
  get currentTimeZone(): string | undefined {
    return this.deviceText();
  }

  /** A picked zone as records hold it, with the text that the list of zones has for it. */
  timeZoneInfoOf({ dayLightSavings, id, standardOffSet, standard }: SelectedTimeZone): TimeZoneInfo {
    const offset = standardOffSet.startsWith('-') ? standardOffSet : `+${standardOffSet}`;
    const displayName = this.listedText(id) ?? `(UTC${offset}) ${standard}`;
    return { dayLightSavings, displayName, id: storedZone(id), standardOffSet };
  }

  /** Works out the text of this device's zone, after loading the list where it is missing. */
  getCurrentUserTimezoneDetails(): void {
    if (this.timezoneList.value.length) this.createCurrentUserTimeZoneDetails();
    else this.load$.subscribe(() => this.createCurrentUserTimeZoneDetails());
  }

  createCurrentUserTimeZoneDetails(): void {
    this.deviceText.set(this.textOf(deviceZone()));
  }

  /** The text of a zone, also of one that the list does not have: "(UTC+01:00) Europe/Vienna". */
  textOf(zone: string): string {
    const offset = Temporal.Now.zonedDateTimeISO(zone).offset.slice(0, 6);
    // UTC itself is written "-00:00".
    return this.listedText(zone) ?? `(UTC${offset === '+00:00' ? '-00:00' : offset}) ${zone}`;
  }

  displayLocalTimezone(): string {
    return `Local Time Zone: ${this.currentTimeZone ?? ''}`;
  }

  getDefaultTimeZone(): void {
    if (!this.timezoneList.value.length) this.load$.subscribe();
  }

  /** Whether this device's clock is also that of another zone. */
  isInSameTimeZone(zone: TimeZoneInfo | null | undefined): boolean {
    return isSameClock(deviceZone(), knownZone(zone?.id));
  }

  /** What to call the zone of a facility; undefined without a known one, when its times are shown in UTC. */
  knownName(zone: TimeZoneInfo | null | undefined): string | undefined {
    return zone && isKnownZone(zone.id) ? zone.displayName || zone.id : undefined;
  }

  private listedText(zone: string): string | undefined {
    return this.timezoneList.value.find(({ Linux }) => isSameZone(Linux, zone))?.display;
  }
}
