import type { ServiceRequest } from './service-requests';
import { requesterNumber } from './requester-number';

it.each([
  ['+49', '30 5550199', '+4930 5550199'],
  ['+49', '030 5550199', '030 5550199'],
  ['+49', '+44 20 79460100', '+44 20 79460100'],
  [undefined, '30 5550199', '30 5550199'],
  ['+49', '', ''],
])('calls a requester with the code %s and the number "%s" at "%s"', (countryCode, contactNumber, dialled) => {
  expect(requesterNumber({ requesterDetails: { countryCode, contactNumber } } as ServiceRequest)).toBe(dialled);
});
