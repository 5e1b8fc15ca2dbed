import { Directive, inject, type Signal, signal } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { MenuService } from '../../core/state/menu-service';
import type { NotificationModel } from '../../core/state/notification-element-settings';
import type { RequestPane } from './request-pane';

/** A page that lists service requests. The subclasses hold the list, what it is filtered by, and their pane. */
@Directive()
export abstract class RequestListPage {
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  protected abstract readonly pane: Signal<RequestPane | undefined>;

  /** Whether the filters show: on narrow screens one request can take the whole page. */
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

  protected createOrder(): void {
    void this.router.navigate(['../createorder'], { relativeTo: this.route });
  }
}
