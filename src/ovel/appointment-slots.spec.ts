import { dayFault, openSlots } from './appointment-slots';

const appointment = {
  availability: { days: ['Thursday', 'Friday'] },
  slotsList: ['09:30 AM\n - 10:00 AM', '10:00 AM - 10:30 AM', '10:05 AM - 10:35 AM', '01:00 PM - 01:30 PM'],
};
const now = Temporal.PlainDateTime.from('2026-03-05T10:05:40');

describe('the slots of an appointment', () => {
  it.each([
    ['today, from this minute on', '2026/03/05', 2, null],
    ['the same day of another month', '2026/11/05', 4, null],
    ['yesterday', '2026/03/04', 0, 'Only future dates are allowed'],
    ['a past day that is offered', '2026/02/27', 0, 'Only future dates are allowed'],
    ['a Saturday', '2026/03/07', 0, 'Select a different date for availability and confirmation.'],
    ['no day', '', 0, 'Select a different date for availability and confirmation.'],
  ])('are right for %s', (_, day, count, fault) => {
    expect(openSlots(day, appointment, now)).toHaveLength(count);
    expect(dayFault(day, appointment, now.toPlainDate())).toBe(fault);
  });
});
