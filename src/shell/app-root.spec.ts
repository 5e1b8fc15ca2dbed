import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { BehaviorSubject, EMPTY, Subject } from 'rxjs';
import { AuthService } from '../core/session/auth-service';
import { provideSession } from '../core/session/provide-session';
import { CommonService } from '../core/state/common-service';
import { VxuiNotificationService } from '../core/state/vxui-notification-service';
import { PushNotificationService } from '../notifications/push-notification-service';
import { AppRootComponent } from './app-root';
import { RootRoutingModule } from './routes';

describe('routes', () => {
  it('open the login page first', async () => {
    TestBed.configureTestingModule({ providers: [provideRouter(RootRoutingModule), provideSession()] });
    const harness = await RouterTestingHarness.create('/');
    expect(harness.routeNativeElement?.querySelector('#loginBtn')).not.toBeNull();
  });
});

describe('AppRootComponent', () => {
  it('tells above every page of push messages and of what screens report', async () => {
    const messages = new Subject<unknown>();
    const isSignedIn = new BehaviorSubject(true);
    const push = { receiveMessage: () => messages, unregisterPushNotifications: vi.fn(async () => undefined) };
    TestBed.configureTestingModule({
      providers: [
        provideRouter([]),
        provideSession(),
        { provide: PushNotificationService, useValue: push },
        { provide: AuthService, useValue: { isAuthenticated$: isSignedIn, refused$: EMPTY } },
      ],
    });
    const fixture = TestBed.createComponent(AppRootComponent);
    const page = fixture.nativeElement as HTMLElement;
    const shown = async (): Promise<string[]> => {
      await fixture.whenStable();
      return [...page.querySelectorAll('vx-notification-item')]
        .filter((item) => item.visible)
        .map(({ type, label }) => `${type} ${label}`);
    };
    for (const [title, expected] of [
      ['Credential Expiration', 'warning Credential Expiration'],
      ['New request', 'confirmation New request'],
      ['New request', 'confirmation New request'],
    ]) {
      messages.next({ data: { twi_title: title, twi_body: 'Text' } });
      expect(await shown()).toEqual([expected]);
      page.querySelector<HTMLElement>('notification-element vx-button')!.click();
      expect(await shown()).toEqual([]);
    }
    TestBed.inject(CommonService).globalNotification$.next({ isVisible: true, label: 'A', msg: 'B', type: 'error' });
    TestBed.inject(VxuiNotificationService).showSuccessNotification('Saved');
    expect(await shown()).toEqual(['error A', 'confirmation Success']);

    expect(push.unregisterPushNotifications).not.toHaveBeenCalled();
    isSignedIn.next(false);
    expect(push.unregisterPushNotifications).toHaveBeenCalledOnce();
  });
});
