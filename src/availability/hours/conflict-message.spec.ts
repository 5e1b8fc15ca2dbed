import { convertErrorMessageDate } from './conflict-message';

it('names each appointment that a refused week would leave uncovered', () => {
  const conflicts = [
    { StartDateWithTime: '2026-03-06T09:00:00', EndDateWithTime: '2026-03-06T13:05:00' },
    { StartDateWithTime: '2026-03-05T20:00:00.000Z', EndDateWithTime: '2026-03-05T20:30:00.000Z' },
  ];
  expect(convertErrorMessageDate(JSON.stringify(conflicts), 'Asia/Kolkata')).toBe(
    'A service request is already assigned to you for the following date and time: \n ' +
      '\n03-06-2026 01:30 AM to 03-06-2026 02:00 AM\n\n03-06-2026 09:00 AM to 03-06-2026 01:05 PM\n ' +
      '\n You cannot change your availability for this slot, but you can extend it.',
  );
  for (const text of ['The week is locked', '[]', '{"a":1}', 'null', '[null]']) {
    expect(convertErrorMessageDate(text, 'UTC')).toBe(text);
  }
});
