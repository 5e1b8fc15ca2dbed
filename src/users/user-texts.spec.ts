import type { UserRecord } from '../core/records/users';
import { userTextFaults } from './user-texts';

it.each([
  ['Köln', 'You have entered an invalid city. It cannot contain "ö".'],
  ['', 'You have entered an invalid city.'],
  ['Berlin '.repeat(9), 'You have entered an invalid city. It can have at most 50 characters.'],
  ['Berlin', undefined],
])('says of the city "%s" what is wrong with it', (city, fault) => {
  expect(userTextFaults({ address: { city } } as UserRecord).get('city')).toBe(fault);
});
