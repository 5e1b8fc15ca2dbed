import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { NavigationCancel, ResolveEnd, Router, type RouterStateSnapshot } from '@angular/router';
import { Subject } from 'rxjs';
import { StoredState } from '../stored/stored-state';
import type { AccessBar } from './access-bar';
import { nextAccessBar } from './access-bar-rows';
import { SharedSignals } from './shared-signals';
import { type MenuFlag, menuFlags, ObservedMenuFlags } from './menu-flags';
import { MenuService } from './menu-service';

function flagsOf(...names: MenuFlag[]) {
  return Object.assign(new ObservedMenuFlags(), Object.fromEntries(names.map((name) => [name, true])));
}

const read = ({ title, leftIcon, rightIcon, rightIcon2, hideRightIcon }: AccessBar) =>
  [title, leftIcon, hideRightIcon ? null : rightIcon, rightIcon2]
    .map((part) => (typeof part === 'object' && part ? `${part.id}${part.isDisabled ? ' off' : ''}` : (part ?? '-')))
    .join(', ');

describe('the access bar of a phone', () => {
  it.each<[MenuFlag[], string, number?]>([
    [[], 'ORVANTA, menuIcon, notifications-list, -'],
    [['serviceRequestMenu', 'myOrdersMenu'], 'MY ORDERS, menuIcon, addIcon, -'],
    [['notifications', 'serviceRequestMenu'], 'NOTIFICATIONS, goBack, clearAllNotifications, notification-settings'],
    [['notifications'], 'NOTIFICATIONS, goBack, notification, -'],
    [['manageProcessMenu'], 'MANAGE, menuIcon, -, -', 767],
    [['manageProcessMenu'], 'MANAGE, menuIcon, notifications-list, -', 768],
    [['manageProcessMenu', 'manageProcedureMenu'], 'MANAGE, menuIcon, -, -'],
    [['manageProcessMenu', 'manageUsersMenu'], 'MANAGE USERS, menuIcon, addIconEnroll, -'],
    [['manageVendorOrganizationProfileMenu', 'showNewUserSettings'], 'ORVANTA, menuIcon, notifications-list, -'],
    [['settingsMenu'], 'SETTINGS, goBack, -, -'],
    [['settingsMenu', 'requesterNotificationSettings'], 'NOTIFICATIONS SETTINGS, goBack, reset-settings-action, -'],
    [['settingsMenu', 'requesterNotificationSettings', 'reminders'], 'CONFIGURE REMINDERS, goBack, -, -'],
  ])('with %s reads %s', (names, bar, width = 400) => {
    expect(read(nextAccessBar(flagsOf(...names), width, {}))).toBe(bar);
  });

  it('keeps what a page does not name', () => {
    const orders = nextAccessBar(flagsOf('myOrdersMenu'), 400, {});
    const location = nextAccessBar(flagsOf('updateLocation'), 400, orders);
    expect(location).toMatchObject({ hideRightIcon: true, rightIcon: { id: 'addIcon', isDisabled: false } });
    const create = nextAccessBar(
      flagsOf('raiseServiceRequestMenu'),
      400,
      nextAccessBar(flagsOf('settingsMenu'), 400, {}),
    );
    expect(create).toMatchObject({ rightIcon: { id: '', isDisabled: true }, hideRightIcon: false });
  });
});

describe('MenuService', () => {
  let menu: MenuService;
  let router: { url: string; events: Subject<unknown> };

  beforeEach(() => {
    router = { url: '/', events: new Subject() };
    TestBed.configureTestingModule({ providers: [provideHttpClient(), { provide: Router, useValue: router }] });
    menu = TestBed.inject(MenuService);
  });

  const active = () => menuFlags.filter((flag) => menu[flag]);

  it.each<[string, MenuFlag[]]>([
    ['/user/administrator/manageprocess/procedures', ['manageProcessMenu', 'manageProcedureMenu']],
    [
      '/user/administrator/manageprocess/addnewprocedure',
      ['manageProcessMenu', 'manageProcedureMenu', 'addNewProcedureMenu'],
    ],
    ['/user/administrator/manageprocess/ovelPreorderForms', ['manageProcessMenu', 'manageOvelPreOrderFormMenu']],
    ['/user/administrator/manageprocess/tags?x=1', ['manageProcessMenu']],
    ['/user/administrator/serviceRequest/createorder', ['serviceRequestMenu']],
    ['/user/supportadmin/dashboard/ovel-dashboard', ['dashboardMenu']],
    ['/user/requester/order/42', ['dashboardMenu']],
    ['/user/healthspecialist/edit', ['editMyProfileMenu']],
    ['/user/requester/notifications?x=1', ['notifications', 'serviceRequestMenu']],
    ['/user/administrator/notification-settings', ['settingsMenu', 'requesterNotificationSettings']],
    ['/user/requester/reminders', ['settingsMenu', 'reminders']],
  ])('marks on %s only %s', (url, flags) => {
    router.url = url;
    menu.settingsMenu = true;
    menu.orderDetailOption = true;
    menu.activeMenuItem();
    expect(new Set(active())).toEqual(new Set([...flags, 'orderDetailOption', 'showNavBar']));
  });

  it('gives every page the bar of its address, and lets the page change it', () => {
    const open = (url: string): void => router.events.next(new ResolveEnd(1, url, url, {} as RouterStateSnapshot));
    const title = () => TestBed.inject(SharedSignals).accessBar$.value?.title;
    const titles = ['createorder', 'order/42', 'settings', 'orders'].map((page) => {
      open(`/user/requester/${page}`);
      return title();
    });
    expect(titles).toEqual(['Create Order', 'My Order', 'SETTINGS', 'MY ORDERS']);

    menu.resetMenuItemToInactive();
    menu.settingsMenu = true;
    menu.initializeAccessBar();
    open('/user/requester/orders?x=1');
    expect(title()).toBe('SETTINGS');
    router.url = '/user/requester/createorder';
    router.events.next(new NavigationCancel(1, '/user/requester/orders', ''));
    expect(title()).toBe('Create Order');
  });

  it('marks the requester’s open order by the list it was opened from', async () => {
    const stored = TestBed.inject(StoredState);
    router.url = '/user/requester/order/42';
    await stored.set('RequesterMyOrderSwitch', 'requested');
    await menu.activeRequesterMenuItem();
    expect(active()).toEqual(['showNavBar']);
    await stored.set('RequesterMyOrderSwitch', 'all');
    await menu.activeRequesterMenuItem();
    expect(active()).toEqual(['orderDetailOption', 'showNavBar']);
    await stored.clear();
  });

  it('moves the mark to the element that was clicked', () => {
    const [first, second] = [document.createElement('a'), document.createElement('a')];
    for (const element of [first, second, second]) menu.changeActive({ target: element } as unknown as Event);
    expect([first.hasAttribute('active'), second.getAttribute('active')]).toEqual([false, 'true']);
  });

  it('publishes the bar, also when it stays the same, and carries its disabled icon on', () => {
    const bars: (AccessBar | null)[] = [];
    TestBed.inject(SharedSignals).accessBar$.subscribe((bar) => bars.push(bar));
    menu.settingsMenu = true;
    menu.initializeAccessBar();
    menu.initializeAccessBar();
    menu.disableRightIcon(false);
    menu.raiseServiceRequestMenu = true;
    menu.initializeAccessBar();
    expect(bars.map((bar) => bar?.rightIcon?.isDisabled)).toEqual([undefined, true, true, false, false]);
  });
});
