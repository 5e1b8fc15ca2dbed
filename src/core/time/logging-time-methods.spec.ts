import { LoggingTimeMethods } from './logging-time-methods';

/** ISO text of a clock time of this device. */
const at = (time: string) =>
  Temporal.PlainDateTime.from(time).toZonedDateTime(Temporal.Now.timeZoneId()).toInstant().toString();

it.each([
  [at('2024-03-07T09:05'), 'Mar 07, 2024, 09:05 AM,'],
  [at('2024-03-07T15:40'), 'Mar 07, 2024, 03:40 PM,'],
  [at('2024-03-07T00:00'), 'Mar 07, 2024, 12:00 AM,'],
  ['0001-01-01T00:00:00Z', ''],
  ['01 Jan 2001 00:00', ''],
  ['', ''],
  [undefined, ''],
])('tells when a user signed in last: %s', (lastLogin, text) => {
  const user = { id: 'ann@example.com', lastLogin };
  const told = LoggingTimeMethods.setLastLoggingDateAndTimeZone(user, 'old', 'old', 'en-US');
  expect(told.lastLogin).toBe(text);
  expect(told.timezone).toMatch(text ? /^\(.+\)$/ : /^$/);
  expect([told.loggedInUserObject, told.locale]).toEqual([user, 'en-US']);
});
