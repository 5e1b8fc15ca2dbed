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

it('judges the telephone number of a user by the code beside it', () => {
  const fault = (countryCode: string) =>
    userTextFaults({ countryCode, contactNumber: '+49 30 5550199' } as UserRecord).get('contactNumber');
  expect([fault('+49'), fault('+1')]).toEqual([
    undefined,
    'You have entered an invalid phone number. It does not begin with the chosen code +1.',
  ]);
});
