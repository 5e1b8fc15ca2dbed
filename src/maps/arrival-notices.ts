import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { switchMap, tap, timer } from 'rxjs';
import { jobName } from '../core/records/request-name';
import type { ServiceRequest } from '../core/records/service-requests';
import { SharedSignals } from '../core/state/frame/shared-signals';
import { ScreenMode } from '../core/state/frame/screen-mode';
import { NoticeDirective } from '../core/ui/directives/notice-directive';
import { kitElements } from '../kit/angular';
import { ChangeArrivalTimeComponent } from './change-arrival-time';
import { TrackHSLocationService } from './track-hs-location-service';

const arrivedAtFacility =
  "It seems that you have arrived at the facility. Your current status has been marked as 'Arrived'.";
const shownFor = 120_000;

/**
 * Tells health specialists that their requests were set to Arrived, and lets them correct the time. On phones the notices
 * stand where the frame has this element, elsewhere in the column above the page.
 */
@Component({
  selector: 'app-arrival-notices',
  imports: [NgTemplateOutlet, NoticeDirective, kitElements, ChangeArrivalTimeComponent],
  templateUrl: './arrival-notices.html',
  styles: `
    :host {
      display: block;
    }
    .no-margin {
      margin: 0;
    }
    .in-page {
      max-height: 40dvh;
      overflow: auto;
    }
    /* There the page scrolls together with its bars. */
    @media (height < 30rem) {
      :host {
        position: sticky;
        z-index: 5;
        bottom: 0;
      }
    }
  `,
})
export class ArrivalNoticesComponent {
  protected readonly nameOf = (request: ServiceRequest): string => jobName(request);
  protected readonly screen = inject(ScreenMode);
  private readonly isStatusArrived = signal(false);
  private readonly statusArrivedCount = signal(0);
  /** All such requests since the frame was opened, oldest first. */
  private readonly changedServiceRequest = signal<readonly ServiceRequest[]>([]);
  /** The ids of requests that have moved on since: nobody is late for them any more. */
  private readonly movedOn = signal<readonly string[]>([]);
  protected readonly statusArrivedSequence = computed(() =>
    this.isStatusArrived()
      ? this.changedServiceRequest()
          .slice(-this.statusArrivedCount())
          .filter(({ id }) => !this.movedOn().includes(id))
      : [],
  );

  /** The request whose time is being changed. */
  protected readonly changing = signal<ServiceRequest | null>(null);
  private readonly arrivalDialog = viewChild.required(ChangeArrivalTimeComponent);

  constructor() {
    inject(TrackHSLocationService)
      .changedServReq.pipe(
        tap(({ isStatusArrived, isStatusArrivedCount, changedRequest }) => {
          this.changedServiceRequest.update((list) => [...list, changedRequest]);
          this.movedOn.update((ids) => ids.filter((id) => id !== changedRequest.id));
          this.statusArrivedCount.set(isStatusArrivedCount);
          this.isStatusArrived.set(isStatusArrived);
        }),
        switchMap(() => timer(shownFor)),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.isStatusArrived.set(false));
    inject(SharedSignals)
      .movedOn$.pipe(takeUntilDestroyed())
      .subscribe((id) => this.movedOn.update((ids) => [...ids, id]));
  }

  protected textOf({ requesterDetails }: ServiceRequest): string {
    if (this.changedServiceRequest().length === 1) return arrivedAtFacility;
    const { firstName = '', lastName = '' } = requesterDetails ?? {};
    return `It seems that you have arrived ${firstName} ${lastName} . Your current status has been marked as 'Arrived'. `;
  }

  protected onFacingDelayClick(request: ServiceRequest): void {
    this.isStatusArrived.set(false);
    this.changing.set(request);
    this.arrivalDialog().showModal();
  }
}
