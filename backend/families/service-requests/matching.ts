import { appointmentOf } from '../../../src/core/records/appointment-span.ts';
import type { WeekWiseConfiguration } from '../../../src/core/records/availability.ts';
import { credentialsMissingFor } from '../../../src/core/records/credentials.ts';
import { collides } from '../../../src/core/records/stored-week.ts';
import { sameId } from '../../access.ts';
import { distanceInMiles } from '../../earth.ts';
import { sorted } from '../../lists.ts';
import type { Store } from '../../store.ts';
import { isCovered, spanOfWeek, spansOf, touches, within } from '../availability/spans.ts';
import { weeksOfSpecialist } from '../availability/weeks.ts';
import { ability } from '../procedures/tree.ts';
import { positionOf, type StoredUser, usersOf } from '../users/people.ts';
import { currentRequests, type StoredRequest, type TakenAppointment, takenAppointments } from './requests.ts';

/** The availability of a specialist for a request, as the assignment panel shows it. */
export type Availability = 'Scheduled' | 'Booked' | 'Available' | 'Unavailable' | 'Unknown';

export function fits(request: StoredRequest, specialist: StoredUser): boolean {
  const tags = new Set(specialist.tags?.map((tag) => tag.id));
  return (
    (request.procedures ?? []).every(ability(specialist)) &&
    (request.tags ?? []).every((tag) => !tag.isMandatoryTag || tags.has(tag.id))
  );
}

function isBooked(taken: readonly TakenAppointment[], request: StoredRequest): boolean {
  const wanted = appointmentOf(request);
  return wanted !== undefined && taken.some((other) => other.requestId !== request.id && collides(other, wanted));
}

/** Whether the appointment lies on a day that the specialist has switched off, even in part. */
function isOff(weeks: readonly WeekWiseConfiguration[], request: StoredRequest): boolean {
  const wanted = appointmentOf(request);
  if (!wanted) return false;
  const around = weeks.filter((week) => touches(spanOfWeek(week), wanted));
  return around.some((week) => spansOf(week).unavailable.some((day) => collides(day, wanted)));
}

/** Matches requests with the specialists of one organization. Made anew for each call. */
export class Matching {
  readonly #store: Store;
  readonly #organization: string;
  readonly #requests: StoredRequest[];

  constructor(store: Store, organization: string) {
    this.#store = store;
    this.#organization = organization;
    this.#requests = currentRequests(store, organization);
  }

  specialists(): StoredUser[] {
    const users = usersOf(this.#store).all(this.#organization);
    const active = users.filter((user) => user.role === 'HealthSpecialist' && user.invitedStatus === 'Active');
    return sorted(active, [{ value: (user) => user.firstName }, { value: (user) => user.lastName }]);
  }

  availability(request: StoredRequest, { id }: StoredUser): Availability {
    if (sameId(request.healthSpecialistId ?? '', id)) return 'Scheduled';
    const wanted = appointmentOf(request);
    if (!wanted) return 'Unknown';
    if (isBooked(takenAppointments(this.#requests, id), request)) return 'Booked';
    const weeks = weeksOfSpecialist(this.#store, this.#organization, id);
    const free = weeks.flatMap((week) => spansOf(week).available);
    if (isCovered(wanted, free)) return 'Available';
    const stored = weeks.map((week) => within(wanted, spanOfWeek(week))).filter(({ from, to }) => from < to);
    return stored.some((part) => !isCovered(part, free)) ? 'Unavailable' : 'Unknown';
  }

  /** Whether the specialist has time for the appointment. A request without a start fits always. */
  isFree(request: StoredRequest, specialist: StoredUser): boolean {
    const unassigned = { ...request, healthSpecialistId: null };
    return !appointmentOf(request) || this.availability(unassigned, specialist) === 'Available';
  }

  /** Specialists who match and have time. */
  full(request: StoredRequest): StoredUser[] {
    return this.specialists().filter(
      (specialist) =>
        fits(request, specialist) &&
        !credentialsMissingFor(request, specialist.credentials).length &&
        this.isFree(request, specialist),
    );
  }

  /** All specialists, matching ones first. */
  partial(request: StoredRequest): { specialist: StoredUser; availability: Availability }[] {
    const fitting = Map.groupBy(this.specialists(), (specialist) => fits(request, specialist));
    return [...(fitting.get(true) ?? []), ...(fitting.get(false) ?? [])].map((specialist) => ({
      specialist,
      availability: this.availability(request, specialist),
    }));
  }

  /**
   * Open requests that the specialist may accept. An expired credential does not hide them, it only prevents accepting.
   * Nor do the hours of a day: specialists may take work beyond them, but not on days that they have switched off.
   */
  offers(specialist: StoredUser): StoredRequest[] {
    const now = Date.now();
    const taken = takenAppointments(this.#requests, specialist.id);
    const weeks = weeksOfSpecialist(this.#store, this.#organization, specialist.id);
    return this.#requests.filter(
      (request) =>
        request.status === 'Requested' &&
        request.orderFormConfig.assignAutomatically &&
        (appointmentOf(request)?.from ?? Infinity) > now &&
        fits(request, specialist) &&
        !request.rejectedBy.some((id) => sameId(id, specialist.id)) &&
        (milesTo(request, specialist) ?? Infinity) <= (request.orderFormConfig.proximity ?? 0) &&
        !isBooked(taken, request) &&
        !isOff(weeks, request),
    );
  }
}

/** The distance from the specialist to the facility; undefined if either position is missing. */
export function milesTo(request: StoredRequest, specialist: StoredUser): number | undefined {
  const position = positionOf(specialist);
  return position && request.facilityLocation ? distanceInMiles(position, request.facilityLocation) : undefined;
}
