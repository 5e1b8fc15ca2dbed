import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { EMPTY, Subject } from 'rxjs';
import { AuthService } from '../core/session/auth-service';
import { provideSession } from '../core/session/provide-session';
import { VxuiNotificationService } from '../core/state/frame/vxui-notification-service';
import { PushNotificationService } from '../notifications/push-notification-service';
import { AppRootComponent } from './app-root';
import { rootRoutes } from './routes';

describe('routes', () => {
  it('open the login page first', async () => {
    TestBed.configureTestingModule({ providers: [provideRouter(rootRoutes), provideSession()] });
    const harness = await RouterTestingHarness.create('/');
    expect(harness.routeNativeElement?.querySelector('#loginBtn')).not.toBeNull();
  });
});

describe('AppRootComponent', () => {
  it('tells above every page of push messages and of what screens report', async () => {
    const messages = new Subject<unknown>();
    const signedOut = new Subject<void>();
    const push = {
      unseen: signal([]),
      receiveMessage: () => messages,
      unregisterPushNotifications: vi.fn(async () => undefined),
    };
    TestBed.configureTestingModule({
      providers: [
        provideRouter([]),
        provideSession(),
        { provide: PushNotificationService, useValue: push },
        { provide: AuthService, useValue: { signedOut$: signedOut, refused$: EMPTY } },
      ],
    });
    const fixture = TestBed.createComponent(AppRootComponent);
    expect(document.documentElement.translate).toBe(false);
    const page = fixture.nativeElement as HTMLElement;
    const shown = async (): Promise<string[]> => {
      await fixture.whenStable();
      return [...page.querySelectorAll('vx-notification-item')]
        .filter((item) => item.visible)
        .map(({ type, label }) => `${type} ${label}`);
    };
    const field = document.body.appendChild(document.createElement('input'));
    field.focus();
    const told: string[][] = [];
    for (const twi_title of ['Credential Expiration', 'New request']) {
      messages.next({ data: { twi_title, twi_body: 'Text' } });
      told.push(await shown());
    }
    expect(told).toEqual([['warning Credential Expiration'], ['warning 2 new notifications']]);
    // They come in the middle of other work.
    expect(document.activeElement).toBe(field);
    field.remove();

    TestBed.inject(VxuiNotificationService).showSuccessNotification('Saved');
    expect(await shown()).toEqual(['confirmation Success', 'warning 2 new notifications']);

    page.querySelector<HTMLElement>('#push-notices vx-button')!.click();
    expect(await shown()).toEqual(['confirmation Success']);

    expect(push.unregisterPushNotifications).not.toHaveBeenCalled();
    signedOut.next();
    expect(push.unregisterPushNotifications).toHaveBeenCalledOnce();
  });
});
