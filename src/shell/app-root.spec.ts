import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideSession } from '../core/session/provide-session';
import { RootRoutingModule } from './routes';

describe('routes', () => {
  it('open the login page first', async () => {
    TestBed.configureTestingModule({ providers: [provideRouter(RootRoutingModule), provideSession()] });
    const harness = await RouterTestingHarness.create('/');
    expect(harness.routeNativeElement?.querySelector('#loginBtn')).not.toBeNull();
  });
});
