import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { UserRole, UserStatus } from '../records/users';
import { DeviceStore } from './device-store';
import { OtherTabs } from './other-tabs';
import { type LoggedInUser, StoredState } from './stored-state';

const amir = {
  id: 'amir@example.org',
  firstName: 'Amir',
  role: UserRole.Requester,
  vendorName: 'south',
  onboardingStatus: UserStatus.Active,
} as LoggedInUser;
const renamed = { ...amir, firstName: 'Amira' };

describe('the signed-in user', () => {
  const news = new Subject();
  let stored: StoredState;

  beforeEach(async () => {
    const tabs = { news: () => news, tell: () => undefined };
    TestBed.configureTestingModule({ providers: [{ provide: OtherTabs, useValue: tabs }] });
    stored = TestBed.inject(StoredState);
    await stored.set('loggedInUserObj', amir);
  });
  afterEach(() => stored.clear());

  it.each<[string, LoggedInUser, LoggedInUser]>([
    ['follows a change in another tab', renamed, renamed],
    ['stays while that tab works for another organization', { ...renamed, vendorName: 'north' }, amir],
    ['stays while it signs in', { ...renamed, onboardingStatus: undefined }, amir],
    ['stays where somebody else has signed in there', { ...renamed, id: 'leo@example.org' }, amir],
  ])('%s', (_name, changed, user) => {
    new DeviceStore('orvanta').set('loggedInUserObj', JSON.stringify(changed));
    news.next('userChanged');
    expect([stored.user(), stored.tab.get('loggedInUserObj')]).toEqual([user, user]);
  });

  it.each([
    ['stays after a reload', renamed, [amir, []]],
    // The browser had put the tab to sleep, and its page must not open for the next one.
    [
      'goes with all of the tab once somebody else has signed in',
      { ...amir, id: 'ravi@example.org' },
      [null, [[null, '', '/']]],
    ],
  ])('%s', async (_name, signedIn, left) => {
    new DeviceStore('orvanta').set('loggedInUserObj', JSON.stringify(signedIn));
    vi.spyOn(history, 'state', 'get').mockReturnValue({});
    const replace = vi.spyOn(history, 'replaceState').mockReturnValue();
    const next = TestBed.runInInjectionContext(() => new StoredState());
    await next.load();
    expect([next.user(), replace.mock.calls]).toEqual(left);
    expect(next.tab.get('loggedInUserObj')).toEqual(left[0]);
    vi.restoreAllMocks();
  });

  it('takes a new name from the own record, and not from one that an administrator has saved', async () => {
    await stored.keepChanges({ ...renamed, id: 'leo@example.org' });
    expect(stored.user()?.firstName).toBe('Amir');
    await stored.keepChanges({ ...renamed, id: 'Amir@example.org' });
    expect(stored.user()?.firstName).toBe('Amira');
  });
});
