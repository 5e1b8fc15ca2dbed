import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  computed,
  ElementRef,
  inject,
  input,
  output,
  signal,
  type TemplateRef,
  viewChild,
} from '@angular/core';
import { getFacilityAddressFromFormData, getFacilityFromFormData } from '../../core/records/form-data';
import { ServiceRequestConstants } from '../../core/records/service-request-constants';
import type { ServiceRequest } from '../../core/records/service-requests';
import { Today } from '../../core/time/today';
import { TitleCasePipe } from '../../core/ui/pipes/title-case-pipe';
import { kitElements } from '../../kit/angular';
import { jobName } from '../../core/records/request-name';
import { shownMoments } from './appointment-moments';

/**
 * One request as a health specialist sees it in lists. The page gives its footer, and one menu for all cards: beside the
 * card it opens here, on phones the page shows it in a drawer.
 */
@Component({
  selector: 'app-request-card',
  imports: [NgTemplateOutlet, TitleCasePipe, kitElements],
  templateUrl: './request-card.html',
  styleUrl: './request-card.css',
  host: { role: 'listitem', '[attr.aria-label]': 'name()' },
})
export class RequestCardComponent {
  readonly request = input.required<ServiceRequest>();
  readonly index = input.required<number>();
  readonly menu = input.required<TemplateRef<unknown>>();
  readonly isMobileView = input(false);
  readonly opened = output<void>();
  readonly menuOpened = output<void>();

  private readonly today = inject(Today);
  private readonly footer = viewChild.required<ElementRef<HTMLElement>>('footer');
  private readonly popover = viewChild<unknown, ElementRef<HTMLElement>>('popover', { read: ElementRef });

  protected readonly viewport = document.documentElement;
  protected readonly durationLabels = ServiceRequestConstants.SERVICE_REQUEST_DURATION_TYPE_LABEL;
  protected readonly isMenuOpen = signal(false);
  protected readonly facility = computed(() => getFacilityFromFormData(this.request()));
  protected readonly address = computed(() => getFacilityAddressFromFormData(this.request()));
  protected readonly name = computed(() => jobName(this.request()));
  protected readonly procedures = computed(() =>
    this.request()
      .procedures?.map(({ name }) => name)
      .join(', '),
  );
  protected readonly moments = computed(() =>
    shownMoments(this.request(), this.request().startDate, this.today.zone(), this.request().endDate),
  );

  /** Opens the request, unless the click was on the footer or the menu: these have actions of their own. */
  protected handleClick(event: Event): void {
    const path = event.composedPath();
    const own = [this.footer(), this.popover()].map((part) => part?.nativeElement);
    if (!own.some((part) => part && path.includes(part))) this.opened.emit();
  }

  protected openPopUp(event: Event): void {
    this.menuOpened.emit();
    if (this.isMobileView()) event.stopPropagation();
    else this.isMenuOpen.set(true);
  }
}
