import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { AuthService } from '../../core/session/auth-service';
import { LoginNavigationService } from '../../core/session/login-navigation-service';
import { IdleLogout } from './idle-logout';

it('signs out after twelve hours in which nobody has moved the mouse or clicked', () => {
  const signOut = vi.fn();
  const told = vi.spyOn(window, 'alert').mockImplementation(() => undefined);
  const isAuthenticated$ = new BehaviorSubject(true);
  TestBed.configureTestingModule({
    providers: [
      { provide: LoginNavigationService, useValue: { signOut } },
      { provide: AuthService, useValue: { isAuthenticated$ } },
    ],
  });
  vi.useFakeTimers();
  TestBed.inject(IdleLogout).start();
  const minute = 60_000;
  for (const type of ['mousemove', 'click']) {
    vi.advanceTimersByTime(12 * 60 * minute - minute);
    window.dispatchEvent(new MouseEvent(type));
  }
  vi.advanceTimersByTime(12 * 60 * minute - minute);
  expect(signOut).not.toHaveBeenCalled();
  vi.advanceTimersByTime(minute);
  expect(told).toHaveBeenCalledBefore(signOut);
  vi.advanceTimersByTime(24 * 60 * minute);
  expect(signOut).toHaveBeenCalledOnce();

  // Nobody is signed in on the login page and on a customer's link.
  isAuthenticated$.next(false);
  window.dispatchEvent(new MouseEvent('click'));
  vi.advanceTimersByTime(24 * 60 * minute);
  expect(told).toHaveBeenCalledOnce();
  expect(signOut).toHaveBeenCalledOnce();
  vi.useRealTimers();
  told.mockRestore();
});
