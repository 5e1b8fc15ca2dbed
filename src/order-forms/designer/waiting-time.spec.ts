import { completeWaitingTime, formatWaitingTime, waitingTimeFault } from './waiting-time';

it('puts the colon of a waiting time while digits are typed, and lets it be taken back', () => {
  const shown = (typed: string) => [...typed].reduce((text, key) => formatWaitingTime(text + key), '');
  expect(['1', '12', '123', '12:3', '12 30', '2:5', '2.5', '12345', '90 min'].map(shown)).toEqual([
    '1',
    '12:',
    '12:3',
    '12:3',
    '12:30',
    '2:5',
    '2.5',
    '12:345',
    '90:min',
  ]);
  expect(['1', '0130', ' 01:30', '90 min'].map(formatWaitingTime)).toEqual(['1', '01:30', '01:30', '90 min']);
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
  ['12:345', '12:345', 'Waiting time is invalid'],
  ['90 min', '90 min', 'Waiting time is invalid'],
  ['abc', 'abc', 'Waiting time is invalid'],
  ['01:30 ', '01:30', undefined],
  ['95:75', '95:75', 'Waiting time is invalid'],
  ['96:00', '96:00', undefined],
  ['96:01', '96:01', 'Max waiting time is 96hrs'],
  ['97:00', '97:00', 'Max waiting time is 96hrs'],
])('completes "%s" to %s: %s', (typed, complete, fault) => {
  expect([completeWaitingTime(typed), waitingTimeFault(completeWaitingTime(typed))]).toEqual([complete, fault]);
});
