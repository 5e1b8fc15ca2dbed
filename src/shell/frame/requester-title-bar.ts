import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { StoredState } from '../../core/session/stored-state';
import { CommonService } from '../../core/state/common-service';
import { MenuService } from '../../core/state/menu-service';
import { UiKitModule } from '../../kit/angular';

/** The navigation of requesters: their orders, as a tab or on a phone as an entry of the drawer. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- known by this name
  selector: 'requester-title-bar',
  imports: [RouterLink, UiKitModule],
  template: `
    @if (screen.isMobileView) {
      <vx-menu-item
        id="orders"
        label="My Orders"
        routerLink="/user/requester/orders"
        [active]="menu.myOrdersMenu"
        (click)="openOrders()"
      />
      <vx-divider />
    } @else {
      <vx-tabs>
        <vx-tab-item
          id="orders"
          label="My Orders"
          routerLink="/user/requester/orders"
          [active]="menu.myOrdersMenu"
          (click)="menu.changeActive($event); setActiveItem()"
        />
      </vx-tabs>
    }
  `,
  styles: ':host { display: block; }',
})
export class RequesterTitleBarComponent {
  private readonly common = inject(CommonService);
  private readonly stored = inject(StoredState);
  protected readonly menu = inject(MenuService);
  protected readonly screen = this.common.screen;

  constructor() {
    this.menu.initializeAccessBar();
    void this.menu.activeRequesterMenuItem();
  }

  protected openOrders(): void {
    this.common.hideDrawer();
    void this.setActiveItem();
  }

  protected async setActiveItem(): Promise<void> {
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
