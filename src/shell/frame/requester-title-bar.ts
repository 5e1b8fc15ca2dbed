import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { StoredState } from '../../core/state/stored/stored-state';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { Overlays } from '../../core/state/frame/overlays';
import { MenuService } from '../../core/state/frame/menu-service';
import { UiKitModule } from '../../kit/angular';

/** The navigation of requesters: their orders, as a tab or on a phone as an entry of the drawer. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- known by this name
  selector: 'requester-title-bar',
  imports: [UiKitModule],
  template: `
    @if (screen.isMobileView) {
      <div role="list">
        <vx-menu-item id="orders" label="My Orders" [active]="menu.myOrdersMenu" (click)="openOrders()" />
      </div>
      <vx-divider />
    } @else {
      <vx-tabs aria-label="Areas">
        <vx-tab-item
          id="orders"
          label="My Orders"
          [active]="menu.myOrdersMenu"
          (click)="menu.changeActive($event); openOrders()"
        />
      </vx-tabs>
    }
  `,
  styles: ':host { display: block; }',
})
export class RequesterTitleBarComponent {
  private readonly router = inject(Router);
  protected readonly screen = inject(ScreenMode);
  private readonly overlays = inject(Overlays);
  private readonly stored = inject(StoredState);
  protected readonly menu = inject(MenuService);

  constructor() {
    // The order list is marked at once, so the access bar already is that of the list.
    void this.menu.activeRequesterMenuItem();
    this.menu.initializeAccessBar();
  }

  /** Whoever stays for the sake of unsaved changes keeps the access bar of the page. */
  protected async openOrders(): Promise<void> {
    this.overlays.closeNavigation();
    if (await this.router.navigateByUrl('/user/requester/orders')) await this.setActiveItem();
  }

  private async setActiveItem(): Promise<void> {
    Object.assign(this.menu, {
      myOrdersMenu: true,
      allMenu: true,
      requestedMenu: false,
      assignedMenu: false,
      raiseServiceRequestMenu: false,
      editMyProfileMenu: false,
      orderDetailOption: false,
      updateLocation: false,
    });
    await this.stored.set('RequesterMyOrderSwitch', 'all');
    this.menu.initializeAccessBar();
  }
}
