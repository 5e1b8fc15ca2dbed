import { TestBed } from '@angular/core/testing';
import { UnattendedPage } from '../../core/session/unattended-page';
import { IdleLogout } from './idle-logout';

it('covers the page after twelve hours in which nobody has moved the mouse, clicked or pressed a key', async () => {
  const page = TestBed.inject(UnattendedPage);
  vi.useFakeTimers();
  TestBed.inject(IdleLogout).start();
  const minute = 60_000;
  // Nobody is signed in on the login page and on a customer's link.
  await vi.advanceTimersByTimeAsync(24 * 60 * minute);
  expect(page.isCovered).toBe(false);

  page.owner = 'rita.song@example.org';
  for (const sign of [new MouseEvent('mousemove'), new MouseEvent('click'), new KeyboardEvent('keydown')]) {
    window.dispatchEvent(sign);
    await vi.advanceTimersByTimeAsync(12 * 60 * minute - minute);
  }
  expect(page.isCovered).toBe(false);
  await vi.advanceTimersByTimeAsync(minute);
  expect(page.isCovered).toBe(true);
  vi.useRealTimers();
});
