import { Injectable, inject } from '@angular/core';
import { BehaviorSubject, type Observable, Subject } from 'rxjs';
import { Backend } from '../clients/backend';

export interface TimeZoneMappingEntry {
  /** "(UTC+05:30) Kolkata, Mumbai" */
  display: string;
  /** IANA name. */
  Linux: string;
}

/** A column moved to another place, both counted from 0. */
export interface GridPositionChange {
  oldIndex: number;
  newIndex: number;
}

/** What the calendars' pages and views tell one another, and the list of zones that they offer. */
@Injectable({ providedIn: 'root' })
export class CalendarService {
  private readonly backend = inject(Backend);

  /** Day view, or else week and month view. */
  readonly isDayView = new BehaviorSubject(false);
  /** IANA names of the zones that the master calendar shows beside its hours. */
  readonly timeZones = new Subject<string[]>();
  /** Id of the health specialist whose column was closed. */
  readonly removeServiceProvider = new Subject<string>();
  readonly gridPositioning = new BehaviorSubject<GridPositionChange>({ oldIndex: 0, newIndex: 0 });
  /** The positions of the columns, counted from 1. */
  readonly orderOfmaster = new Subject<number[]>();

  getDefaultTimeZones(): Observable<TimeZoneMappingEntry[]> {
    const query = { fileName: 'time-zones-mapping.json', folderName: 'json' };
    return this.backend.json('GET', () => 'user/api/assets', { query });
  }
}
