import type {
  AvailabilityConflict,
  AvailableDay,
  WeekWiseConfiguration,
} from '../../../src/core/records/availability.ts';
import { collides, daysOf, rangesPerDay, readRange } from '../../../src/core/records/stored-week.ts';
import { readDate } from '../../../src/core/time/texts.ts';
import { sameId } from '../../access.ts';
import { Failure } from '../../endpoint.ts';
import { listOf, membersOf, textOf } from '../../input.ts';
import type { Collection, Store } from '../../store.ts';
import { requestsOf, takenAppointments } from '../service-requests/requests.ts';
import { isCovered, readZone, spansOf, within } from './spans.ts';

/** One record for each specialist and week. */
export function weeksOf(store: Store): Collection<WeekWiseConfiguration> {
  return store.collection('weeks');
}

export function weeksOfSpecialist(store: Store, organization: string, specialistId: string): WeekWiseConfiguration[] {
  return weeksOf(store)
    .all(organization)
    .filter((week) => sameId(week.HealthSpecialistId, specialistId))
    .sort((a, b) => (a.week < b.week ? -1 : 1));
}

export function removeWeeks(store: Store, organization: string, specialistId: string): void {
  for (const { id } of weeksOfSpecialist(store, organization, specialistId)) weeksOf(store).remove(organization, id);
}

function readDays(value: unknown, week: readonly Temporal.PlainDate[]): AvailableDay[] {
  const seen = new Set<string>();
  return listOf(value, 'The list of days').map((each) => {
    const day = membersOf<AvailableDay>(each);
    const date = textOf(day.date, 'The date');
    const inWeek = week.find((other) => readDate(date)?.equals(other));
    if (!inWeek || seen.has(inWeek.toString())) throw new Failure(400, `${date} is no day of this week`);
    seen.add(inWeek.toString());
    const timeRanges = listOf(day.timeRanges, 'The list of times').map((range) => textOf(range, 'The time'));
    const spans = timeRanges.map((text) => {
      const range = readRange(text);
      if (!range) throw new Failure(400, `${text} does not end after it starts`);
      return range;
    });
    if (spans.length > rangesPerDay) throw new Failure(400, 'A day has four times at most');
    if (spans.some((span, i) => spans.slice(0, i).some((other) => collides(span, other)))) {
      throw new Failure(400, `The times on ${date} overlap`);
    }
    return { date, timeRanges };
  });
}

/** Reads a week that a specialist has sent. */
export function readWeek(body: unknown, specialistId: string): WeekWiseConfiguration {
  const sent = membersOf<WeekWiseConfiguration>(body);
  const week = textOf(sent.week, 'The week');
  const days = daysOf(week);
  if (!days) throw new Failure(400, 'A week runs from Sunday to Saturday');
  return {
    id: `${week}-${specialistId}`,
    HealthSpecialistId: specialistId,
    week,
    lastUpdatedDate: new Date().toISOString(),
    availabilityTimeZone: readZone(sent.availabilityTimeZone),
    availableDaysInSelectedTimeZone: readDays(sent.availableDaysInSelectedTimeZone, days),
    occupiedDaysInUTC: [],
  };
}

/** Accepted appointments that lose time which the old availability has given them, if only in part. */
function conflicts(store: Store, organization: string, next: WeekWiseConfiguration): AvailabilityConflict[] {
  const stored = weeksOfSpecialist(store, organization, next.HealthSpecialistId);
  const free = (weeks: WeekWiseConfiguration[]) => weeks.flatMap((week) => spansOf(week).available);
  const before = free(stored);
  const after = free([...stored.filter((week) => week.week !== next.week), next]);
  return takenAppointments(requestsOf(store).all(organization), next.HealthSpecialistId)
    .filter((appointment) =>
      before.some((span) => collides(span, appointment) && !isCovered(within(appointment, span), after)),
    )
    .map(({ from, to }) => ({
      StartDateWithTime: new Date(from).toISOString(),
      EndDateWithTime: new Date(to).toISOString(),
    }));
}

export function saveWeek(store: Store, organization: string, week: WeekWiseConfiguration): void {
  const lost = conflicts(store, organization, week);
  if (lost.length) throw new Failure(409, JSON.stringify(lost));
  weeksOf(store).put(organization, week.id, week);
}
