import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { AuthService } from '../../core/session/auth-service';
import { LoginNavigationService } from '../../core/session/login-navigation-service';
import { StoredState } from '../../core/state/stored/stored-state';
import { IdleLogout } from './idle-logout';

it('signs out after twelve hours in which nobody has moved the mouse, clicked or pressed a key', async () => {
  const signOut = vi.fn();
  const told = vi.spyOn(window, 'alert').mockImplementation(() => undefined);
  const isAuthenticated$ = new BehaviorSubject(true);
  let token = 'first';
  const isCurrent = (one: string): Promise<boolean> => Promise.resolve(one === token);
  TestBed.configureTestingModule({
    providers: [
      { provide: LoginNavigationService, useValue: { signOut } },
      { provide: AuthService, useValue: { isAuthenticated$, isCurrent } },
      { provide: StoredState, useValue: { get: () => Promise.resolve(token), user: () => null } },
    ],
  });
  vi.useFakeTimers();
  TestBed.inject(IdleLogout).start();
  const minute = 60_000;
  for (const sign of [new MouseEvent('mousemove'), new MouseEvent('click'), new KeyboardEvent('keydown')]) {
    await vi.advanceTimersByTimeAsync(12 * 60 * minute - minute);
    window.dispatchEvent(sign);
  }
  await vi.advanceTimersByTimeAsync(12 * 60 * minute - minute);
  expect(signOut).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(minute);
  expect(told).toHaveBeenCalledOnce();
  await vi.advanceTimersByTimeAsync(24 * 60 * minute);
  expect(told).toHaveBeenCalledBefore(signOut);
  expect(signOut).toHaveBeenCalledOnce();

  // Somebody signs in again in another window before this one is answered.
  told.mockImplementation(() => void (token = 'second'));
  window.dispatchEvent(new MouseEvent('click'));
  await vi.advanceTimersByTimeAsync(24 * 60 * minute);
  expect(told).toHaveBeenCalledTimes(2);
  expect(signOut).toHaveBeenCalledOnce();

  // Nobody is signed in on the login page and on a customer's link.
  isAuthenticated$.next(false);
  window.dispatchEvent(new MouseEvent('click'));
  await vi.advanceTimersByTimeAsync(24 * 60 * minute);
  expect(told).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
  told.mockRestore();
});
