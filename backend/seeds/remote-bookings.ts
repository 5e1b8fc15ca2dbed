import {
  type AssetsCoveredServiceType,
  CaseTaskState,
  type FleetSystemRecord,
  RemoteConstants,
} from '../../src/core/records/remote-bookings.ts';
import { type Fleet, fleetsOf } from '../families/remote-bookings/fleet.ts';
import { bookingsOf, tasksOf, writeMoment } from '../outside/quoral-bookings.ts';
import type { Store } from '../store.ts';
import { moment, toWorkday } from './dates.ts';
import { addressOf } from './people.ts';

const organization = 'Southbank';

function system(
  ivk_number: string,
  serial_number: string,
  equipment_name: string,
  coveredBy: AssetsCoveredServiceType[],
  country = 'Germany',
): Fleet['systems'][number] {
  const site: Partial<FleetSystemRecord> =
    country === 'Germany'
      ? { customer_name: 'Southbank Clinic', functional_location: `Radiology, room ${serial_number.slice(1)}` }
      : { customer_name: 'Valley Health Post', functional_location: 'Scanner building' };
  return {
    ivk_number,
    serial_number,
    equipment_name,
    ...site,
    valdren_equipment_address: { country },
    business_unit_number: '700412',
    coveredBy,
  };
}

const all: AssetsCoveredServiceType[] = ['SCAN', 'COACH', 'ONCALL'];

const systems = [
  system('10001', 'S1', 'MR scanner 3 T', all),
  system('10001', 'S2', 'MR scanner 3 T', all),
  system('10002', 'S3', 'MR scanner 1.5 T', ['SCAN']),
  system('10003', 'S4', 'CT scanner', []),
  system('10004', 'S5', 'MR scanner 1.5 T, mobile', all, 'Nepal'),
];

const standard = Object.keys(RemoteConstants.StandardProcedures);
const services = Object.entries(RemoteConstants.ServiceTypes);
const contacts = ['Ella Stone', 'Max Reuter', 'Nadia Amari'];

/** State, days from today and hour of the start in UTC. Slots begin at half past every other hour. */
type Task = [state: keyof typeof CaseTaskState, days: number, time: string];

const newest: Task[] = [
  ['Open', 27, '10:30'],
  ['Open', 28, '10:30'],
  ['Closed', -1, '08:30'],
  ['Cancelled', 6, '12:30'],
  ['Assigned', 4, '22:30'],
];

export function seedRemoteBookings(store: Store, today: string): void {
  const user = addressOf('Bea Wong');
  fleetsOf(store).put(organization, user, { systems });
  for (let i = 0; i < 45; i++) {
    const id = `seed${String(i + 1).padStart(2, '0')}`;
    const [name, { service }] = services[i % 3]!;
    const workday = -2 - i * 3;
    const time = ['09:15', '23:30', '13:40', '10:05'][i % 4];
    const created = Date.parse(moment(today, toWorkday(today, workday), time, 'UTC'));
    const person = (at: number) => contacts[at % contacts.length]!;
    const address = (at: number) => `${person(at).toLowerCase().replace(' ', '.')}@example.org`;
    bookingsOf(store).put(organization, id, {
      user,
      sys_id: id,
      sys_created_on: writeMoment(created),
      short_description: i % 3 === 2 ? RemoteConstants.OnCallShortDescription : name,
      // Two of them were for equipment that is gone.
      equipment_serial_number: i === 7 || i === 30 ? 'S0' : ['S1', 'S2', 'S3'][i % 3]!,
      service,
      procedure1: i % 3 === 2 ? standard.join(',') : standard.slice(i % 5, (i % 5) + 2).join(','),
      patient_manager_name: person(i),
      patient_manager_email: address(i),
      patient_manager_contact: '+49 3055520',
      doctor_on_duty_name: person(i + 1),
      doctor_on_duty_email: address(i + 1),
      doctor_on_duty_conatct: '+49 3055521',
    });
    const tasks: Task[] = i ? [[i % 6 ? 'Closed' : 'Cancelled', toWorkday(today, workday + 2), '12:30']] : newest;
    for (const [at, [state, days, time]] of tasks.entries()) {
      const start = Date.parse(moment(today, days, time, 'UTC'));
      const minutes = (count: number) => writeMoment(start + count * 60_000);
      const isDone = state === 'Closed';
      tasksOf(store).put(organization, `${id}task${at + 1}`, {
        user,
        parent: id,
        sys_id: `${id}task${at + 1}`,
        state: String(CaseTaskState[state]),
        scheduled_start: minutes(0),
        estimated_end: minutes(120),
        actual_work_start: isDone ? minutes(5) : '',
        actual_work_end: isDone ? minutes(95) : '',
        sys_created_on: writeMoment(created),
      });
    }
  }
}
