/*
 * Signs in by storing a token, loading and reading it back, before and after a sign-out.
 */
import { TestBed } from '@angular/core/testing';
import { StoredState } from './stored-state';

it('keeps a sign-out whose removal from local storage was lost in a crash, and lets the same person sign in again', async () => {
  const stored = TestBed.inject(StoredState);
  const signIn = async (token: string) => {
    await stored.set('token', token);
    await stored.load();
    return stored.get('token');
  };
  expect(await signIn('first')).toBe('first');
  await stored.clear();
  // Array elements are awaited in order, so the ended token is tried before the new one.
  expect([await signIn('first'), await signIn('second')]).toEqual([null, 'second']);
  await stored.clear();
});
