import { completeWaitingTime, formatWaitingTime, waitingTimeFault } from './waiting-time';

it('puts the colon of a waiting time while digits are typed, and lets it be taken back', () => {
  const shown = (typed: string) => [...typed].reduce((text, key) => formatWaitingTime(text + key), '');
  expect([
    shown('1'),
    shown('12'),
    shown('123'),
    shown('12345'),
    shown('1x2'),
    shown('2:5'),
    shown('12:3'),
    shown('2.5'),
  ]).toEqual(['1', '12:', '12:3', '12:34', '12:', '2:5', '12:3', '2.5']);
  expect(formatWaitingTime('1')).toBe('1');
  expect([formatWaitingTime('a', '01:30'), formatWaitingTime('', '01:30')]).toEqual(['01:30', '']);
});

it.each([
  ['', '00:10', undefined],
  ['0', '00:10', undefined],
  ['00:00', '00:10', undefined],
  ['12:', '12:00', undefined],
  [':30', '00:30', undefined],
  ['2:05', '02:05', undefined],
  ['2:5', '2:5', 'Waiting time is invalid'],
  ['13:0', '13:0', 'Waiting time is invalid'],
  ['2.5', '2.5', 'Waiting time is invalid'],
  ['1,30', '1,30', 'Waiting time is invalid'],
  ['5', '5:00', 'Waiting time is invalid'],
  ['95:75', '95:75', 'Waiting time is invalid'],
  ['96:00', '96:00', undefined],
  ['96:01', '96:01', 'Max waiting time is 96hrs'],
  ['97:00', '97:00', 'Max waiting time is 96hrs'],
])('completes "%s" to %s: %s', (typed, complete, fault) => {
  expect([completeWaitingTime(typed), waitingTimeFault(completeWaitingTime(typed))]).toEqual([complete, fault]);
});
