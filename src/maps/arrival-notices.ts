import { Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { switchMap, tap, timer } from 'rxjs';
import { ServiceRequestService } from '../core/clients/service-request-service';
import type { ServiceRequest } from '../core/records/service-requests';
import { CommonService } from '../core/state/common-service';
import { VxuiNotificationService } from '../core/state/vxui-notification-service';
import { readTime, write, writeInstant } from '../core/time/texts';
import { UiKitModule } from '../kit/angular';
import { TrackHSLocationService } from './track-hs-location-service';

const arrivedAtFacility =
  "It seems that you have arrived at the facility. Your current status has been marked as 'Arrived'.";
const shownFor = 120_000;

/** The moment that an entered time of today means, and what is wrong with it. */
export function readArrival(text: string, now: Temporal.ZonedDateTime): { at?: Temporal.ZonedDateTime; error: string } {
  const time = readTime(text);
  if (!time) return { error: 'Please enter the arrival time' };
  const at = now.withPlainTime(time);
  const wait = at.epochMilliseconds - now.epochMilliseconds;
  if (wait <= 0) return { at, error: 'Arrival time has to be greater than current time' };
  return { at, error: wait <= 60_000 || at.hour - now.hour >= 12 ? 'Arrival time is invalid' : '' };
}

/** Tells health specialists that their requests were set to Arrived, and lets them correct the time. */
@Component({
  selector: 'app-arrival-notices',
  imports: [UiKitModule],
  templateUrl: './arrival-notices.html',
  styles: `
    vx-notifications {
      z-index: 2000;
    }
    .no-margin {
      margin: 0;
    }
  `,
})
export class ArrivalNoticesComponent {
  private readonly requests = inject(ServiceRequestService);
  private readonly common = inject(CommonService);
  private readonly notices = inject(VxuiNotificationService);

  readonly userEmail = input.required<string>();

  protected readonly isStatusArrived = signal(false);
  private readonly statusArrivedCount = signal(0);
  /** All since the frame was opened, the oldest first. */
  private readonly changedServiceRequest = signal<readonly ServiceRequest[]>([]);
  protected readonly statusArrivedSequence = computed(() =>
    this.changedServiceRequest().slice(-this.statusArrivedCount()),
  );

  protected readonly openUpdateArrivalModal = signal(false);
  protected readonly preset = signal({ h: '', m: '', amPm: '' });
  protected readonly error = signal('');
  protected readonly isDisabled = computed(() => Boolean(this.error()));
  /** The request whose time is being changed. */
  private changing: ServiceRequest | undefined;
  private startTime = '';

  constructor() {
    inject(TrackHSLocationService)
      .changedServReq.pipe(
        tap(({ isStatusArrived, isStatusArrivedCount, changedRequest }) => {
          this.changedServiceRequest.update((list) => [...list, changedRequest]);
          this.statusArrivedCount.set(isStatusArrivedCount);
          this.isStatusArrived.set(isStatusArrived);
        }),
        switchMap(() => timer(shownFor)),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.isStatusArrived.set(false));
  }

  protected textOf({ requesterDetails }: ServiceRequest): string {
    if (this.changedServiceRequest().length === 1) return arrivedAtFacility;
    const { firstName = '', lastName = '' } = requesterDetails ?? {};
    return `It seems that you have arrived ${firstName} ${lastName} . Your current status has been marked as 'Arrived'. `;
  }

  protected onFacingDelayClick(request: ServiceRequest): void {
    const soon = write(Temporal.Now.zonedDateTimeISO().add({ minutes: 10 }), 'hh:mm:A');
    const [h = '', m = '', amPm = ''] = soon.split(':');
    this.changing = request;
    this.preset.set({ h, m, amPm });
    this.getDuration(soon);
    this.isStatusArrived.set(false);
    this.openUpdateArrivalModal.set(true);
  }

  protected getDuration(time: string): void {
    this.startTime = time;
    this.error.set(readArrival(time, Temporal.Now.zonedDateTimeISO()).error);
  }

  protected updateStatus(): void {
    // The dialog may have stood open until the time had passed.
    const { at, error } = readArrival(this.startTime, Temporal.Now.zonedDateTimeISO());
    this.error.set(error);
    const request = this.changing;
    if (!at || error || !request) return;

    this.common.showLoadingSpinner('Updating');
    this.openUpdateArrivalModal.set(false);
    const change = {
      healthSpecialistId: this.userEmail(),
      requesterId: request.requesterId,
      status: 'Arrived',
      statusChangeTimestamp: writeInstant(at.toInstant()),
    } as const;
    this.requests.updateServiceRequestStatus(change, request.id).subscribe({
      next: () => {
        this.common.hideLoadingSpinner();
        this.notices.showSuccessNotification('Arrival Time updated successfully');
      },
      error: (error: { error?: unknown }) => {
        this.common.hideLoadingSpinner();
        console.error('Unable to update new request status: ', error.error);
        this.notices.showErrorNotification(error);
      },
    });
  }
}
