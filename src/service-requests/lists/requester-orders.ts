import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { catchError, from, map, of, switchMap } from 'rxjs';
import { getErrorMessage } from '../../core/clients/error-message';
import { ServiceRequestService } from '../../core/clients/service-request-service';
import { SERVICE_REQUEST_STATUS_LIST } from '../../core/records/service-request-status';
import { StoredState } from '../../core/session/stored-state';
import { CommonService } from '../../core/state/common-service';
import { MenuService } from '../../core/state/menu-service';
import type { NotificationModel } from '../../core/state/notification-element-settings';
import { VxuiNotificationService } from '../../core/state/vxui-notification-service';
import { ComponentWrapperComponent } from '../../core/ui/component-wrapper';
import { UiKitModule } from '../../kit/angular';
import { OrderFormService } from '../../order-forms/order-form-service';
import { MyOrdersListComponent } from './my-orders-list';
import { RequestFilterBarComponent, type SortEntry } from './request-filter-bar';
import { RequestListMessagesComponent } from './request-list-messages';
import { RequestListStore } from './request-list-store';

const sorts: readonly SortEntry[] = [
  { id: 'sortDA', label: 'Sort Date asc', sortBy: 'appointmentdate:asc' },
  { id: 'sortDD', label: 'Sort Date desc', sortBy: 'appointmentdate:desc' },
];

/** The requester's home: the own orders, or those of all order forms that the requester may use. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- known by this name
  selector: 'requester-orders',
  imports: [
    UiKitModule,
    ComponentWrapperComponent,
    MyOrdersListComponent,
    RequestFilterBarComponent,
    RequestListMessagesComponent,
  ],
  templateUrl: './requester-orders.html',
  styleUrl: './request-page.css',
})
export class RequesterOrdersComponent {
  private readonly requests = inject(ServiceRequestService);
  private readonly notices = inject(VxuiNotificationService);
  private readonly stored = inject(StoredState);
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly pane = viewChild(MyOrdersListComponent);
  protected readonly screen = inject(CommonService).screen;

  protected readonly sorts = sorts;
  protected readonly statuses = computed(() =>
    SERVICE_REQUEST_STATUS_LIST.filter(
      (status) => status !== 'Escalated' && (status !== 'Cancelled' || this.screen.isDesktopView),
    ),
  );
  /** All orders of the requester's order forms, and not only the own ones. */
  protected readonly enableFetchByOrderFormId = signal(false);
  protected readonly list = new RequestListStore({
    read: (filter, isCountRequired) =>
      from(this.stored.get('loggedInUserObj')).pipe(
        switchMap((user) =>
          this.requests.getServiceRequestByRequesterId(
            user?.id ?? '',
            filter,
            isCountRequired,
            this.enableFetchByOrderFormId(),
          ),
        ),
      ),
    filter: { statusList: ['Requested'] },
    hasChanges: () => this.canDeactivate(),
    onFailedLoad: (error) => this.notices.showErrorNotification(error),
  });
  /** The names of the requester's order forms. */
  protected readonly allformlist = toSignal(
    inject(OrderFormService)
      .getOrderFormForRequester()
      .pipe(
        map(({ data }) => (data ?? []).map(({ name }) => name)),
        catchError((error: unknown) => {
          console.error(getErrorMessage(error));
          return of([]);
        }),
      ),
    { initialValue: [] },
  );

  /** Whether the filters show: on narrow screens one order can take the whole page. */
  protected readonly showSwitch = signal(true);
  protected readonly notice = signal<NotificationModel | undefined>(undefined);

  constructor() {
    const menu = inject(MenuService);
    menu.activeMenuItem();
    menu.initializeAccessBar();
  }

  canDeactivate(): boolean {
    return this.pane()?.canDeactivate() ?? false;
  }

  protected showAll(isAll: boolean): void {
    this.enableFetchByOrderFormId.set(isAll);
    this.list.clear();
    this.list.load();
  }

  protected createOrder(): void {
    void this.router.navigate(['../createorder'], { relativeTo: this.route });
  }
}
