/*
 * Keeps the bookings of remote scanning and the appointments that belong to them, and checks
 * whatever a caller sends before it is stored. One booking has a case task for each slot, linked
 * by `parent`. Moments are stored as UTC text in one fixed form, which lets the code compare and
 * sort them as plain strings. `book` writes both collections and `cancel` changes only the state
 * of a task; `takenStarts` derives the occupied times from the tasks.
 */
import { randomUUID } from 'node:crypto';
import {
  CaseTaskState,
  type QuoralBookingRequest,
  type QuoralCaseTask,
  RemoteConstants,
  type TesselRequestRecord,
} from '../../src/core/records/remote-bookings.ts';
import { requireOwn } from '../access.ts';
import { Failure } from '../endpoint.ts';
import { fleetsOf, type TokenHolder } from '../families/remote-bookings/fleet.ts';
import { listOf, membersOf, textOf } from '../input.ts';
import type { Collection, Store } from '../store.ts';

/** Bookings and their case tasks, by organization and `sys_id`. Only the user who booked sees them. */
interface StoredBooking extends TesselRequestRecord {
  /**
   * The id of the user who booked. It is for checks here and is removed before a record is handed
   * out.
   */
  user: string;
}
interface StoredTask extends QuoralCaseTask {
  user: string;
  /** The booking's `sys_id`. */
  parent: string;
}

export function bookingsOf(store: Store): Collection<StoredBooking> {
  return store.collection('quoral-bookings');
}

export function tasksOf(store: Store): Collection<StoredTask> {
  return store.collection('quoral-tasks');
}

/** Writes a moment as these tables store it. */
export function writeMoment(milliseconds: number): string {
  // Cuts off the milliseconds and the "Z": moment 0 becomes "1970-01-01 00:00:00". All fields have
  // a fixed width, so for present-day dates the order of the text is the order in time.
  return new Date(milliseconds).toISOString().slice(0, 19).replace('T', ' ');
}

/** Reads a moment. Without a zone it is in UTC. */
export function readMoment(value: unknown, label: string): number {
  // Undoes the form of `writeMoment`: "2030-05-01 08:30:00" becomes "2030-05-01T08:30:00". The
  // next line adds a "Z" unless a zone is given, since otherwise the text would be read in the
  // local time of the server.
  const text = textOf(value, label, 40).replace(' ', 'T');
  const moment = Date.parse(/(Z|[+-]\d\d:?\d\d)$/i.test(text) ? text : `${text}Z`);
  if (Number.isNaN(moment)) throw new Failure(400, `${label} is not a date`);
  return moment;
}

/** The start times of all slots that are booked. */
export function takenStarts(store: Store): Set<string> {
  // Reads the tasks without naming an organization, unlike the lists further down. Only a
  // cancelled task frees its time; a closed one still counts as taken.
  const open = tasksOf(store)
    .all()
    .filter(({ state }) => state !== String(CaseTaskState.Cancelled));
  return new Set(open.map((task) => task.scheduled_start));
}

type Sent = QuoralBookingRequest['booking_request'];

/** Refuses equipment that does not belong to the caller or is not covered by the service. */
function requireCovered(store: Store, { organization, id }: TokenHolder, sent: { [name in keyof Sent]?: unknown }) {
  // `sent` comes straight from the request, so its members are unknown until they match something
  // from our own tables.
  const service = Object.values(RemoteConstants.ServiceTypes).find((each) => each.service === sent.service);
  if (!service) throw new Failure(400, 'The service is unknown');
  const wanted = membersOf<Sent['equipment']>(sent.equipment);
  // Material number and serial number must both match. A caller without a fleet gets no system
  // here and is refused below like one whose equipment is not covered.
  const system = fleetsOf(store)
    .get(organization, id)
    ?.systems.find((each) => each.ivk_number === wanted.material_number && each.serial_number === wanted.serial_number);
  if (!system?.coveredBy.includes(service.assetsCovered)) {
    throw new Failure(400, 'The service does not cover this equipment');
  }
  // The caller stores values from these two records rather than what was sent.
  return { service, system };
}

type SlotField = 'scheduled_start' | 'estimated_end' | 'actual_work_start' | 'actual_work_end';

/**
 * Turns the slots sent into the fields of a task, or throws at the first one that is not
 * acceptable.
 */
function readSlots(store: Store, body: unknown, isOnCall: boolean): Pick<StoredTask, SlotField>[] {
  const taken = takenStarts(store);
  const slots = listOf(body, 'The list of slots').map((each) => {
    const slot = membersOf<QuoralBookingRequest['slots'][number]>(each);
    const start = readMoment(slot.scheduled_start, 'The start of a slot');
    const end = readMoment(slot.estimated_end, 'The end of a slot');
    if (end <= start) throw new Failure(400, 'A slot ends before it starts');
    if (start < Date.now()) throw new Failure(400, 'A slot lies in the past. Please choose another one');
    // Brings the start into the stored form first, so that the same moment sent in another zone
    // still equals the entry in `taken`.
    const scheduled_start = writeMoment(start);
    // On-call services may share a start time with other bookings.
    if (!isOnCall && taken.has(scheduled_start)) {
      throw new Failure(409, 'A slot has been taken meanwhile. Please choose the date again');
    }
    return { scheduled_start, estimated_end: writeMoment(end), actual_work_start: '', actual_work_end: '' };
  });
  if (!slots.length) throw new Failure(400, 'The booking has no slot');
  return slots;
}

/**
 * Checks the caller, the equipment and the slots before the first write. The required texts are
 * checked while the record is being built, so a missing one also throws before `put` runs.
 */
export function book(store: Store, holder: TokenHolder, body: unknown): void {
  const request = membersOf<QuoralBookingRequest>(body);
  const sent = membersOf<Sent>(request.booking_request);
  requireOwn({ caller: holder }, sent.requestor_email_id);
  const { service, system } = requireCovered(store, holder, sent);
  const slots = readSlots(store, request.slots, service.assetsCovered === 'ONCALL');
  const text = (name: keyof Sent, label: string): string => {
    const value = textOf(sent[name], label, 4000);
    if (!value) throw new Failure(400, `${label} is missing`);
    return value;
  };
  // Without hyphens the id is a single word of 32 characters, which is the form the query for case
  // tasks accepts as `parent`.
  const id = randomUUID().replaceAll('-', '');
  // Taken once, so that the booking and its tasks carry the same moment.
  const sys_created_on = writeMoment(Date.now());
  bookingsOf(store).put(holder.organization, id, {
    user: holder.id,
    sys_id: id,
    sys_created_on,
    short_description: text('short_description', 'The short description'),
    equipment_serial_number: system.serial_number,
    service: service.service,
    procedure1: text('procedure', 'The list of procedures'),
    patient_manager_name: text('patient_manager_name', 'The name of the onsite operator'),
    patient_manager_email: text('patient_manager_email_id', 'The e-mail address of the onsite operator'),
    patient_manager_contact: text('patient_manager_contact', 'The number of the onsite operator'),
    doctor_on_duty_name: text('doctor_on_duty_name', 'The name of the radiologist'),
    doctor_on_duty_email: text('doctor_on_duty_email_id', 'The e-mail address of the radiologist'),
    doctor_on_duty_conatct: text('doctor_on_duty_contact', 'The number of the radiologist'),
  });
  // Each slot becomes a task of its own, so that it can be cancelled separately.
  for (const slot of slots) {
    const sys_id = randomUUID().replaceAll('-', '');
    const state = String(CaseTaskState.Open);
    tasksOf(store).put(holder.organization, sys_id, {
      ...slot,
      sys_id,
      state,
      sys_created_on,
      user: holder.id,
      parent: id,
    });
  }
}

/** Newest first. */
export function bookings(store: Store, { organization, id }: TokenHolder): TesselRequestRecord[] {
  // Bookings made within the same second compare as equal and keep the order of the store.
  return bookingsOf(store)
    .all(organization)
    .filter((booking) => booking.user === id)
    .sort((a, b) => (a.sys_created_on < b.sys_created_on ? 1 : a.sys_created_on > b.sys_created_on ? -1 : 0))
    .map(({ user, ...booking }) => booking);
}

/**
 * A booking without tasks, or an unknown id, gives an empty list. A single task of another user
 * refuses the whole call.
 */
export function caseTasks(store: Store, { organization, id }: TokenHolder, parent: string): QuoralCaseTask[] {
  const tasks = tasksOf(store)
    .all(organization)
    .filter((task) => task.parent === parent);
  if (tasks.some((task) => task.user !== id)) throw new Failure(403, 'This booking is somebody else’s');
  return tasks.map(({ user, parent, ...task }) => task);
}

export function cancel(store: Store, { organization, id }: TokenHolder, body: unknown): void {
  const sent = membersOf<{ case_task_id: string; action: string }>(body);
  if (sent.action !== 'cancellation') throw new Failure(400, 'The action is unknown');
  // The lookup stays within the caller's organization, so an id from elsewhere is answered with
  // 404, while a colleague's appointment gives 403.
  const task = tasksOf(store).get(organization, textOf(sent.case_task_id, 'The id of the appointment'));
  if (!task) throw new Failure(404, 'The appointment does not exist');
  if (task.user !== id) throw new Failure(403, 'This appointment is somebody else’s');
  // States are stored as strings, so the numbers of the enum are converted before comparing.
  if ([CaseTaskState.Closed, CaseTaskState.Cancelled].map(String).includes(task.state)) {
    throw new Failure(400, 'The appointment is over');
  }
  // Replaces the record with a copy that differs only in its state. From then on `takenStarts`
  // leaves it out and the time can be booked again.
  tasksOf(store).put(organization, task.sys_id, { ...task, state: String(CaseTaskState.Cancelled) });
}
