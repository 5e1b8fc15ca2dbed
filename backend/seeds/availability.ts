import type { AvailableDay } from '../../src/core/records/availability.ts';
import { weeksOf } from '../families/availability/weeks.ts';
import type { Store } from '../store.ts';
import { day } from './dates.ts';
import { addressOf } from './people.ts';

const wholeDay = ['12:00 AM-11:59 PM'];
const workingDay = ['08:00 AM-12:00 PM', '01:00 PM-06:00 PM'];

interface Plan {
  zone?: string;
  /** The times of a day; `days` counts from today, `weekday` from Sunday. */
  times: (days: number, weekday: number) => string[];
}

function officeHours(zone: string): Plan {
  return { zone, times: (_, weekday) => (weekday % 6 ? ['08:00 AM-05:00 PM'] : []) };
}

/** Liam Ford has stored no week at all. */
const plans: Record<string, Plan> = {
  // Free today, whatever day it is: automatic arrival works only while somebody is available. Saturdays are off from next
  // week on, because nothing is offered on them, and most of the open requests lie within this one.
  'Hana Berg': {
    times: (days, weekday) => (days === 0 || weekday === 0 ? wholeDay : weekday === 6 && days > 6 ? [] : workingDay),
  },
  'Hugo Marsh': { times: () => wholeDay },
  'Iris Wolf': { times: () => wholeDay },
  'Jonas Frey': { times: () => wholeDay },
  // Not on the day of request 1005.
  'Kira Nash': { times: (days) => (days === 3 ? [] : wholeDay) },
  'Alma Young': officeHours('America/New_York'),
  'Marcus Gray': officeHours('America/New_York'),
  'Erin Sullivan': officeHours('America/Chicago'),
  'Victor Tran': officeHours('America/Los_Angeles'),
  'Ruth Shaw': officeHours('Europe/London'),
  'Patrick Dean': officeHours('Europe/London'),
  'Nils Albers': officeHours('Europe/Berlin'),
  'Svenja Harms': officeHours('Europe/Berlin'),
  'Ben Zimmer': officeHours('Europe/Berlin'),
  'Maike Stahl': officeHours('Europe/Berlin'),
  'Tobias Funk': officeHours('Europe/Berlin'),
  'Debjani Roy': officeHours('Asia/Calcutta'),
};

/** From last week to four weeks ahead. */
export function seedAvailability(store: Store, today: string): void {
  const weekday = new Date(today).getUTCDay();
  for (const [name, { zone = 'Europe/Berlin', times }] of Object.entries(plans)) {
    const HealthSpecialistId = addressOf(name);
    for (let first = -weekday - 7; first <= 28 - weekday; first += 7) {
      const days = Array.from({ length: 7 }, (_, i): AvailableDay => {
        return { date: day(today, first + i).replaceAll('-', '/'), timeRanges: times(first + i, i) };
      });
      const week = `${day(today, first)}-${day(today, first + 6)}`.replace(/(\d{4})-(\d\d)-(\d\d)/g, '$1$2$3');
      const id = `${week}-${HealthSpecialistId}`;
      weeksOf(store).put('Northfield', id, {
        id,
        HealthSpecialistId,
        week,
        lastUpdatedDate: `${day(today, -7)}T08:00:00.000Z`,
        availabilityTimeZone: zone,
        availableDaysInSelectedTimeZone: days,
        occupiedDaysInUTC: [],
      });
    }
  }
}
