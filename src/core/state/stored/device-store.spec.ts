/*
 * Leaves and wakes a page through dispatched events, and checks that a read fails in between and
 * finds its value afterwards.
 */
import { get, set } from 'idb-keyval';
import { deviceStore } from './device-store';

it('answers as soon as a page that was left wakes up, and not while it is left', async () => {
  const store = deviceStore('device-store-test', 'values');
  await set('name', 'Hana', store);
  window.dispatchEvent(new Event('pagehide'));
  // The store aborts each transaction begun after "pagehide".
  await expect(get('name', store)).rejects.toThrow();
  // Browsers tell "pageshow" only after this.
  document.dispatchEvent(new Event('visibilitychange', { bubbles: true }));
  expect(await get('name', store)).toBe('Hana');
});
