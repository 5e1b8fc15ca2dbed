import { Component, computed, inject, type OnInit, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { catchError, EMPTY, forkJoin, Subject, switchMap } from 'rxjs';
import { ServiceRequestFilter } from '../core/clients/service-request-filter';
import { ServiceRequestService } from '../core/clients/service-request-service';
import { HealthSpecialistRoute } from '../core/records/routes';
import type { ServiceRequest } from '../core/records/service-requests';
import { StoredState } from '../core/state/stored-state';
import { CommonService } from '../core/state/common-service';
import { ComponentWrapperComponent } from '../core/ui/component-wrapper';
import { PageDataState } from '../core/ui/page-data-state';
import { AddLengthPipe } from '../core/ui/pipes/add-length-pipe';
import { GetStringCountPipe } from '../core/ui/pipes/get-string-count-pipe';
import { UiKitModule } from '../kit/angular';
import { ServiceRequestCardListComponent } from './service-request-card-list';

/** A health specialist's home: how much there is to do, and what comes next. */
@Component({
  selector: 'app-healthspecialist-dashboard',
  imports: [
    RouterLink,
    UiKitModule,
    AddLengthPipe,
    ComponentWrapperComponent,
    GetStringCountPipe,
    ServiceRequestCardListComponent,
  ],
  template: `
    <app-component-wrapper [pageDataState]="pageDataState">
      <div class="counters">
        @for (counter of counters(); track counter.route) {
          <vx-card [routerLink]="'../' + counter.route">
            <div class="count"><vx-icon size="l" [icon]="counter.icon" />{{ counter.count | getStringCount }}</div>
            <div class="label">{{ counter.label }}</div>
          </vx-card>
        }
      </div>
      <div class="header">
        <vx-text size="header-2">{{ 'Upcoming Appointments' | addLength: appointmentsList()?.length }}</vx-text>
        <a [routerLink]="'../' + routes.APPOINTMENTS">See All</a>
      </div>
      <app-service-request-card-list
        [isMobileView]="screen.isMobileView"
        [servceRequestList]="appointmentsList()"
        (refresh)="getAllServiceRequests()"
      />
    </app-component-wrapper>
  `,
  styleUrl: './healthspecialist-dashboard.css',
})
export class HealthSpecialistDashboardComponent implements OnInit {
  private readonly requests = inject(ServiceRequestService);
  private readonly stored = inject(StoredState);
  private readonly loads = new Subject<void>();
  private loggedInUserID = '';

  protected readonly screen = inject(CommonService).screen;
  protected readonly routes = HealthSpecialistRoute;
  protected readonly pageDataState = new PageDataState();
  protected readonly appointmentsList = signal<ServiceRequest[] | undefined>(undefined);
  protected readonly opportunitiesServiceRequestList = signal<ServiceRequest[] | undefined>([]);
  protected readonly counters = computed(() => [
    {
      icon: 'calendar',
      label: 'Appointments',
      count: this.appointmentsList()?.length,
      route: HealthSpecialistRoute.APPOINTMENTS,
    },
    {
      icon: 'structured-report',
      label: 'Open Requests',
      count: this.opportunitiesServiceRequestList()?.length,
      route: HealthSpecialistRoute.REQUESTS,
    },
  ]);

  constructor() {
    this.loads
      .pipe(
        switchMap(() => this.read()),
        takeUntilDestroyed(),
      )
      .subscribe(([assigned, offered]) => {
        this.appointmentsList.set(assigned.data?.filter(({ status }) => !['Completed', 'Requested'].includes(status)));
        this.opportunitiesServiceRequestList.set(offered.data);
        this.pageDataState.setPageLoadSuccess();
      });
  }

  async ngOnInit(): Promise<void> {
    this.loggedInUserID = (await this.stored.get('loggedInUserObj'))?.id ?? '';
    this.getAllServiceRequests();
  }

  protected getAllServiceRequests(): void {
    this.pageDataState.setPageIsLoading();
    this.loads.next();
  }

  private read() {
    const everything = Object.assign(new ServiceRequestFilter(), { maxItemCount: -1 });
    return forkJoin([
      this.requests.getServiceRequestOfHealthSpecialist(this.loggedInUserID),
      this.requests.getOpportunitiesForHealthSpecialist(this.loggedInUserID, everything),
    ]).pipe(
      catchError((error: unknown) => {
        console.error('Failed to get data for service requests. Error: ', error);
        this.pageDataState.setPageLoadError();
        return EMPTY;
      }),
    );
  }
}
