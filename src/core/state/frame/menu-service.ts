import { inject, Injectable } from '@angular/core';
import { NavigationCancel, NavigationError, ResolveEnd, Router } from '@angular/router';
import { StoredState } from '../stored/stored-state';
import { AccessBar } from './access-bar';
import { nextAccessBar } from './access-bar-rows';
import { SharedSignals } from './shared-signals';
import { type MenuFlag, menuFlags, ObservedMenuFlags } from './menu-flags';

/** By what the address holds, letter by letter; the first that matches counts. */
const pages: [text: string, flag: MenuFlag][] = [
  ['dashboard', 'dashboardMenu'],
  ['serviceRequest/list', 'serviceRequestMenu'],
  ['serviceRequest/createorder', 'serviceRequestMenu'],
  ['preorders', 'ovelPreorderMenu'],
  ['healthSpecialist/list', 'appsSpecialistMenu'],
  ['manage', 'manageProcessMenu'],
  ['raise', 'raiseServiceRequestMenu'],
  ['edit', 'editMyProfileMenu'],
  ['reports', 'reportsMenuAdmin'],
  ['visualizeUsers', 'visualizeUsers'],
  ['orders', 'myOrdersMenu'],
];

/** By the last segment of the address. */
const managePages: Record<string, MenuFlag[]> = {
  tags: ['manageTagsMenu'],
  manageusers: ['manageUsersMenu'],
  orderforms: ['manageOrderFormsMenu'],
  procedures: ['manageProcedureMenu'],
  // It belongs to the list that it comes from.
  addnewprocedure: ['manageProcedureMenu', 'addNewProcedureMenu'],
  manageVendorOrganization: ['manageVendorOrganizationProfileMenu'],
  ovelPreorderForms: ['manageOvelPreOrderFormMenu'],
};

/** Notifications and settings have several flags each, by the last segment of the address. */
const pagesOfSettings: Record<string, MenuFlag[]> = {
  notifications: ['notifications', 'serviceRequestMenu'],
  settings: ['settingsMenu'],
  'notification-settings': ['settingsMenu', 'requesterNotificationSettings'],
  reminders: ['settingsMenu', 'reminders'],
};

/** Knows the active entry of every menu, and draws the phone's access bar from it when asked. */
@Injectable({ providedIn: 'root' })
export class MenuService extends ObservedMenuFlags {
  /** The element that was marked active last. */
  previouseMenu: Element | undefined;

  private readonly router = inject(Router);
  private readonly stored = inject(StoredState);
  private readonly signals = inject(SharedSignals);
  private accessBar = new AccessBar();
  /** The address for which marks and bar were last set, without its query. */
  private page = '';

  constructor() {
    super();
    this.router.events.subscribe((event) => {
      if (event instanceof ResolveEnd) this.beginPage(event.urlAfterRedirects);
      // The page did not open after all.
      if (event instanceof NavigationCancel || event instanceof NavigationError) this.beginPage(this.router.url);
    });
  }

  resetMenuItemToInactive(): void {
    for (const flag of menuFlags) {
      if (flag !== 'orderDetailOption' && flag !== 'showNavBar') this[flag] = false;
    }
  }

  /** Takes the active entry from the address. */
  activeMenuItem(url = this.router.url): void {
    this.resetMenuItemToInactive();
    const flags = pagesOfSettings[url.split(/[?#]/)[0]!.split('/').at(-1)!];
    if (flags) {
      for (const flag of flags) this[flag] = true;
      return;
    }
    const [, flag] = pages.find(([text]) => url.includes(text)) ?? ['', 'dashboardMenu' as const];
    this[flag] = true;
    if (flag === 'manageProcessMenu') this.checkManageUrl(url);
  }

  checkManageUrl(url: string): void {
    for (const flag of managePages[url.split('/').at(-1) ?? ''] ?? []) this[flag] = true;
  }

  /** The same for the requester's frame, which also goes by the order list that was opened last. */
  async activeRequesterMenuItem(): Promise<void> {
    const { url } = this.router;
    if (url.includes('orders')) this.myOrdersMenu = true;
    const list = await this.stored.get('RequesterMyOrderSwitch');
    if (list === 'requested' || list === 'assigned') return;
    if (url.includes('requester/order/')) this.orderDetailOption = true;
    else if (url.includes('edit')) this.editMyProfileMenu = true;
  }

  /** Moves the mark from the menu element that was clicked before to the one clicked now. */
  changeActive(event: Event): void {
    const clicked = event.target as Element;
    if (!this.previouseMenu) this.activeMenuItem();
    else if (this.previouseMenu !== clicked) this.previouseMenu.removeAttribute('active');
    clicked.setAttribute('active', 'true');
    this.previouseMenu = clicked;
  }

  /** Shows the access bar of the page that the flags name; set them first. */
  initializeAccessBar(): void {
    this.accessBar = nextAccessBar(this, window.innerWidth, this.accessBar);
    this.signals.accessBar$.next(this.accessBar);
  }

  /**
   * Every page begins with the marks and the access bar of its address, however it was reached, and may then change them.
   * Another query of the same page leaves them alone.
   */
  private beginPage(url: string): void {
    const page = url.split(/[?#]/)[0]!;
    if (page === this.page) return;
    this.page = page;
    this.activeMenuItem(url);
    this.orderDetailOption = page.includes('/requester/order/');
    this.raiseServiceRequestMenu ||= page.endsWith('/requester/createorder');
    this.initializeAccessBar();
  }

  /** Changes the right icon of the bar that is shown, whoever made it. */
  disableRightIcon(isDisabled: boolean): void {
    const shown = this.signals.accessBar$.value;
    if (!shown?.rightIcon || shown.rightIcon.isDisabled === isDisabled) return;
    const changed = { ...shown, rightIcon: { ...shown.rightIcon, isDisabled } };
    if (shown === this.accessBar) this.accessBar = changed;
    this.signals.accessBar$.next(changed);
  }
}
