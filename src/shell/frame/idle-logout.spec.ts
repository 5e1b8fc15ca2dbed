import { TestBed } from '@angular/core/testing';
import { UnattendedPage } from '../../core/session/unattended-page';
import { OtherTabs } from '../../core/stored/other-tabs';
import { IdleLogout } from './idle-logout';

it('covers the page after twelve hours in which nobody has moved the mouse, clicked or pressed a key in any tab', async () => {
  const page = TestBed.inject(UnattendedPage);
  const tell = vi.spyOn(TestBed.inject(OtherTabs), 'tell');
  vi.useFakeTimers();
  TestBed.inject(IdleLogout).start();
  const minute = 60_000;
  // Nobody is signed in on the login page and on a customer's link.
  await vi.advanceTimersByTimeAsync(24 * 60 * minute);
  expect(page.isCovered).toBe(false);

  page.owner = 'rita.song@example.org';
  const elsewhere = new StorageEvent('storage', { key: 'orvanta-news', newValue: 'active' });
  for (const sign of [new MouseEvent('mousemove'), new MouseEvent('click'), new KeyboardEvent('keydown'), elsewhere]) {
    window.dispatchEvent(sign);
    await vi.advanceTimersByTimeAsync(12 * 60 * minute - minute);
  }
  expect(page.isCovered).toBe(false);
  expect(tell.mock.calls).toEqual([['active'], ['active'], ['active']]);
  // Left there, the same news would be no change the next time, and no other tab would hear it.
  expect(localStorage.getItem('orvanta-news')).toBeNull();
  await vi.advanceTimersByTimeAsync(minute);
  expect(page.isCovered).toBe(true);
  vi.useRealTimers();
});
