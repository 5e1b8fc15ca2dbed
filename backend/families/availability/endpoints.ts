import type {
  AvailabilityDates,
  AvailabilitySlot,
  WeekWiseConfiguration,
} from '../../../src/core/records/availability.ts';
import type { Span } from '../../../src/core/records/stored-week.ts';
import { requireOwn, requireOwnOrAdministrator } from '../../access.ts';
import { type Call, type Endpoint, Failure } from '../../endpoint.ts';
import { membersOf } from '../../input.ts';
import { momentIn } from '../../lists.ts';
import { requestsOf, takenAppointments } from '../service-requests/requests.ts';
import { usersOf } from '../users/people.ts';
import { spanOfWeek, spansOf, touches } from './spans.ts';
import { readWeek, saveWeek, weeksOfSpecialist } from './weeks.ts';

/** The specialist in the address. Only that person and administrators may ask. */
function specialistIn(call: Call): string {
  const id = call.params['healthSpecialistId']!;
  requireOwnOrAdministrator(call, id);
  const user = usersOf(call.store).get(call.caller.organization, id);
  if (user?.role !== 'HealthSpecialist') throw new Failure(404, 'The health specialist does not exist any more');
  return user.id;
}

function rangeIn(call: Call): Span {
  return {
    from: momentIn(call, 'StartDateWithTime') ?? -Infinity,
    to: momentIn(call, 'EndDateWithTime') ?? Infinity,
  };
}

/**
 * Writes slots in UTC without fractions of a second. Position tracking compares the available ones as texts and expects
 * no "Z".
 */
function slots(spans: readonly Span[], range: Span, end: 'Z' | ''): AvailabilitySlot[] {
  const text = (moment: number) => new Date(moment).toISOString().slice(0, 19) + end;
  return spans
    .filter((span) => touches(span, range))
    .sort((a, b) => a.from - b.from)
    .map(({ from, to }) => ({ startDateWithTime: text(from), endDateWithTime: text(to) }));
}

function dates(call: Call): { data: AvailabilityDates } {
  const { store, caller } = call;
  const id = specialistIn(call);
  const range = rangeIn(call);
  const weeks = weeksOfSpecialist(store, caller.organization, id).map(spansOf);
  const taken = takenAppointments(requestsOf(store).all(caller.organization), id);
  return {
    data: {
      availableDates: slots(
        weeks.flatMap((week) => week.available),
        range,
        '',
      ),
      unAvailableDates: slots(
        weeks.flatMap((week) => week.unavailable),
        range,
        'Z',
      ),
      occupiedDates: slots(taken, range, 'Z'),
    },
  };
}

function weeks(call: Call): { data: WeekWiseConfiguration[] } {
  const id = specialistIn(call);
  const range = rangeIn(call);
  const all = weeksOfSpecialist(call.store, call.caller.organization, id);
  return { data: all.filter((week) => touches(spanOfWeek(week), range)) };
}

function save(call: Call): void {
  requireOwn(call, membersOf<WeekWiseConfiguration>(call.body).HealthSpecialistId);
  saveWeek(call.store, call.caller.organization, readWeek(call.body, call.caller.id));
}

const family = '/availability/api';

export const availabilityEndpoints: Endpoint[] = [
  { method: 'GET', path: `${family}/HealthSpecialist/:healthSpecialistId`, mayCall: 'member', answer: dates },
  { method: 'GET', path: `${family}/WeekWiseConfiguration/:healthSpecialistId`, mayCall: 'member', answer: weeks },
  { method: 'POST', path: `${family}/WeekWiseConfiguration`, mayCall: ['HealthSpecialist'], answer: save },
];
