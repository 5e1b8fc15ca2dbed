import type { OvelPreorderRequest, PreorderStatus } from '../core/records/pre-orders';
import {
  asStored,
  notifyQuestion,
  offeredStatuses,
  type PreorderEdit,
  preorderFaults,
  preorderName,
  toEdit,
  toRecord,
} from './preorder-rules';

const now = Temporal.PlainDateTime.from('2026-03-05T10:00');
/** A Thursday; the form offers Thursdays and Fridays. */
const today = '03/05/2026';

function preorder(status: PreorderStatus, more: Partial<OvelPreorderRequest> = {}): OvelPreorderRequest {
  return {
    id: 'p1',
    appointmentDate: '2026/03/06',
    startTime: '09:30 AM',
    status: { currentStatus: status },
    preOrderForm: {
      id: 'f1',
      programName: 'Heart Check',
      availability: { days: ['Thursday', 'Friday'] },
      facilityLocation: { address: 'Lindenstraße 12', latitude: 52.5, longitude: 13.4 },
    },
    ovelUserDetail: { phoneNumber: '+12125550100' },
    ...more,
  };
}

const edited = (record: OvelPreorderRequest, change: Partial<PreorderEdit>) => ({ ...toEdit(record), ...change });

describe('the rules of a pre-order', () => {
  it('offers the status itself and the steps from it', () => {
    expect(offeredStatuses('Created')).toEqual(['Created', 'Confirmed', 'Canceled']);
    expect(offeredStatuses('Confirmed')).toEqual(['Confirmed', 'Closed', 'Canceled']);
    expect(offeredStatuses('Closed')).toEqual(['Closed']);
  });

  it('shows stored texts in one form and writes back only what was changed', () => {
    const record = preorder('Created', { startTime: '14:05:00', appointmentDate: '2026-03-06T00:00:00' });
    expect(toEdit(record)).toMatchObject({
      appointmentDate: '03/06/2026',
      startTime: '02:05 PM',
      phoneNumber: '2125550100',
    });
    expect(toRecord(toEdit(record), record)).toEqual(record);
    const saved = toRecord(edited(record, { appointmentDate: '03/12/2026', startTime: '10:30:AM' }), record);
    expect([saved.appointmentDate, saved.startTime]).toEqual(['2026/03/12', '10:30 AM']);
    expect(toRecord(edited(record, { phoneNumber: '' }), record).ovelUserDetail!.phoneNumber).toBe('');
  });

  it.each([
    ['+12125550100', '1 (212) 555-0199', '+12125550199'],
    ['+819012345678', '190 1234 5670', '+819012345670'],
  ])('dials a number beside the country code of %s that was written as "%s"', (phoneNumber, typed, dialled) => {
    const record = preorder('Created', { ovelUserDetail: { phoneNumber } });
    const edit = edited(record, { phoneNumber: typed });
    expect([...preorderFaults(edit, record)]).toEqual([]);
    expect(toRecord(edit, record).ovelUserDetail!.phoneNumber).toBe(dialled);
  });

  it('stores every field, also where the record lacks the part that holds it', () => {
    const bare = { id: 'p1' };
    expect(toRecord(toEdit(bare), bare)).toEqual(bare);
    const edit: PreorderEdit = {
      status: 'Canceled',
      appointmentDate: '03/12/2026',
      startTime: '10:30 AM',
      programName: 'Sleep',
      programDescription: 'One night',
      address: '1 Main Street',
      phoneNumber: '2125550100',
      reasonType: 'Others',
      reason: 'Has moved',
    };
    const saved = toRecord(edit, bare);
    expect(saved.ovelUserDetail!.phoneNumber).toBe('+12125550100');
    // The reason that was typed is no part of the next edit.
    expect(toEdit(asStored(saved, bare, '', false))).toEqual({ ...edit, reason: null });
  });

  it.each<[string, PreorderStatus, Partial<PreorderEdit>, Record<string, string>, Partial<OvelPreorderRequest>?]>([
    ['a stored address that breaks its rule', 'Created', { status: 'Confirmed' }, {}],
    [
      'the same address once it is touched',
      'Created',
      { address: 'Lindenstraße 1' },
      { preorderAddress: 'You have entered an invalid facility address. It cannot contain "ß".' },
    ],
    ['an empty name', 'Created', { programName: '' }, { programName: 'This is a mandatory field' }],
    [
      'letters in a number',
      'Created',
      { phoneNumber: '212 CALL NOW' },
      { phoneNumber: 'You have entered an invalid phone number.' },
    ],
    [
      'no appointment, whatever was typed last',
      'Created',
      { status: 'Confirmed', phoneNumber: '2125550199' },
      {
        appointmentDateElement: 'Please provide an appointment date.',
        startTimeElement: 'Please provide start time input.',
      },
      { appointmentDate: '', startTime: '' },
    ],
    [
      'a date that was there',
      'Created',
      { appointmentDate: '' },
      { appointmentDateElement: 'Please provide an appointment date.' },
    ],
    ['a past date of a new pre-order', 'Created', { appointmentDate: '03/04/2026' }, {}],
    [
      'a past date that is left alone',
      'Submitted',
      { phoneNumber: '2125550199' },
      {},
      { appointmentDate: '2026/03/04' },
    ],
    [
      'yesterday',
      'Submitted',
      { appointmentDate: '03/04/2026' },
      { appointmentDateElement: 'Only future dates are allowed' },
    ],
    [
      'a time that has passed',
      'Submitted',
      { appointmentDate: today },
      { startTimeElement: 'Start time must be greater than current time' },
    ],
    [
      'a Saturday',
      'Confirmed',
      { appointmentDate: '03/07/2026' },
      { appointmentDateElement: 'Select a different date for availability and confirmation.' },
    ],
    [
      'an agreed day that the program no longer has',
      'Submitted',
      { status: 'Confirmed', startTime: '10:00 AM' },
      {},
      { appointmentDate: '2026/03/09' },
    ],
    [
      'another such day',
      'Submitted',
      { appointmentDate: '03/10/2026' },
      { appointmentDateElement: 'Select a different date for availability and confirmation.' },
      { appointmentDate: '2026/03/09' },
    ],
    ['half a time', 'Created', { startTime: '10::AM' }, { startTimeElement: 'Please provide start time input.' }],
    [
      'a cancellation without a reason',
      'Created',
      { status: 'Canceled' },
      { 'cancel-reason-type': 'Please choose a reason for the cancellation' },
    ],
    [
      'a fixed reason with any text',
      'Created',
      { status: 'Canceled', reasonType: 'PatientIsNotInterested', reason: '#' },
      {},
    ],
    [
      'another reason with nine characters',
      'Created',
      { status: 'Canceled', reasonType: 'Others', reason: 'nine char' },
      { 'cancel-reason-text': 'Atleast 10 characters must be present. Please enter 1 more character(s)' },
    ],
  ])('judges %s', (_, status, change, faults, more) => {
    const record = preorder(status, more);
    expect(Object.fromEntries(preorderFaults(edited(record, change), record, now))).toEqual(faults);
  });

  it('judges a time by the clock of the facility', () => {
    vi.useFakeTimers({ now: new Date('2026-03-05T19:30:00Z') });
    const faultsAt = (id: string) => {
      const record = preorder('Submitted', {
        preOrderForm: { id: 'form', facilityLocation: { timeZoneInfo: { id } } },
      });
      record.preOrderForm!.availability = { days: ['Thursday'] };
      return preorderFaults(edited(record, { appointmentDate: '03/05/2026', startTime: '03:00 PM' }), record).size;
    };
    expect([faultsAt('America/New_York'), faultsAt('Europe/Berlin')]).toEqual([0, 1]);
    vi.useRealTimers();
  });

  const on = (time: string) => `The appointment will be on Fri, Mar 6, 2026, ${time}`;
  it.each<[PreorderStatus, Partial<PreorderEdit>, string[] | null]>([
    ['Created', { status: 'Confirmed' }, ['You are changing status from Created to Confirmed.', on('09:30 AM')]],
    ['Created', { status: 'Canceled' }, null],
    ['Submitted', { status: 'Canceled' }, ['You are changing status from Submitted to Canceled.']],
    ['Submitted', { startTime: '02:00:PM' }, ['You are changing status from Submitted to Confirmed.', on('02:00 PM')]],
    [
      'Confirmed',
      { startTime: '02:00 AM' },
      ['You are changing the appointment date and/or time of the confirmed request.', on('02:00 AM')],
    ],
    ['Confirmed', { status: 'Closed', startTime: '10:00 AM' }, null],
    ['Confirmed', { phoneNumber: '1' }, null],
    ['Created', { startTime: '10:00 AM' }, null],
  ])('from %s with %o asks: %s', (status, change, question) => {
    const record = preorder(status);
    expect(notifyQuestion(edited(record, change), record)).toEqual(question && [preorderName(record), ...question]);
  });

  it('writes a cancellation with the name of its reason, and the text only when there was one', () => {
    const record = preorder('Created');
    const details = (reason: string | null) =>
      toRecord(edited(record, { status: 'Canceled', reasonType: 'PatientDidNotAnswerPhone', reason }), record).status!
        .cancellationDetails;
    expect(details(null)).toEqual({ reasonType: 'PatientDidNotAnswerPhone' });
    expect(details(' called ')).toEqual({ reasonType: 'PatientDidNotAnswerPhone', reason: 'called' });
  });

  it('shows a saved change as the service keeps it, also when the list no longer holds the record', () => {
    const submitted = preorder('Submitted', { startTime: '09:30 AM' });
    const moved = toRecord(edited(submitted, { startTime: '10:00 AM' }), submitted);
    const { status } = asStored(moved, submitted, 'Olga Reed', true);
    expect(status).toMatchObject({
      currentStatus: 'Confirmed',
      statusChangeHistory: [{ statusName: 'confirmed', updatedBy: 'Olga Reed', customerNotification: {} }],
    });
    const canceled = toRecord(edited(submitted, { status: 'Canceled', reasonType: 'Others' }), submitted);
    expect(asStored(canceled, submitted, '', false).status!.cancellationDetails).toEqual({ reasonType: 3 });
    const called = toRecord(edited(submitted, { phoneNumber: '2125550111' }), submitted);
    expect(asStored(called, submitted, '', false)).toEqual(called);
  });
});
