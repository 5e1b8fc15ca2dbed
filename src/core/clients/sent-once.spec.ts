import { of, throwError } from 'rxjs';
import { SentOnce } from './sent-once';

it('repeats the key of what may have arrived, and takes another once the user knows', () => {
  const once = new SentOnce();
  const keys: string[] = [];
  for (const status of [0, 500, 200, 409, 0]) {
    const answer = status === 200 ? of('made') : throwError(() => ({ status }));
    once.send((headers) => (keys.push(headers['idempotency-key']!), answer)).subscribe({ error: () => undefined });
  }
  const [first, second, third, fourth, fifth] = keys;
  expect([second, third]).toEqual([first, first]);
  expect(new Set([first, fourth, fifth]).size).toBe(3);
});
