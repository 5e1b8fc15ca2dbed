import { Component, computed, inject, output, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, finalize, map, type Observable, of, startWith, switchMap, tap } from 'rxjs';
import { ServiceRequestFilter } from '../core/clients/service-request-filter';
import { ServiceRequestService } from '../core/clients/service-request-service';
import type { TagRecord } from '../core/records/order-forms';
import {
  errorNotice,
  injectTeller,
  type NotificationModel,
  successNotice,
} from '../core/state/frame/notification-element-settings';
import { KeepsPlaceDirective } from '../core/ui/directives/keeps-place-directive';
import { SearchFilterPipe } from '../core/ui/pipes/search-filter-pipe';
import { kitElements } from '../kit/angular';
import { TagLists } from './tag-lists';
import { TagService } from './tag-service';

/** How many requests the question before a deletion names. */
const mostNamed = 8;

function needText(numbers: readonly string[]): string {
  if (!numbers.length) return '';
  const more = numbers.length - mostNamed;
  const names = numbers.slice(0, mostNamed).join(', ') + (more > 0 ? ` and ${more} more` : '');
  return `Open service requests that need it would find nobody: ${names}`;
}

/** All tags by name, to look for and to delete. */
@Component({
  selector: 'app-list-tags',
  hostDirectives: [KeepsPlaceDirective],
  imports: [kitElements, SearchFilterPipe],
  templateUrl: './list-tags.html',
  styleUrl: './list-tags.css',
})
export class ListTagsComponent {
  private readonly tagService = inject(TagService);
  private readonly lists = inject(TagLists);
  private readonly requests = inject(ServiceRequestService);
  private readonly tell = injectTeller();
  readonly isDeletedEvent = output<NotificationModel>();

  protected readonly tags = computed(() =>
    [...this.lists.all()].sort((a, b) => a.name.toLocaleLowerCase().localeCompare(b.name.toLocaleLowerCase())),
  );
  protected readonly searchText = signal('');
  protected readonly highlighted = signal<string | undefined>(undefined);
  /** The tag that the user is asked about. */
  protected readonly asked = signal<TagRecord | null>(null);
  /** Names the open requests that nobody could take without that tag, once they are known. */
  protected readonly needed = toSignal(
    toObservable(this.asked).pipe(switchMap((tag) => (tag?.isMandatoryTag ? this.readNeed(tag) : of('')))),
  );
  protected readonly isBusy = signal(false);

  protected search(text: string): void {
    this.searchText.set(text);
    this.highlighted.set(undefined);
  }

  private readNeed({ id }: TagRecord): Observable<string> {
    const filter = { ...new ServiceRequestFilter(), maxItemCount: 100, selectedTagList: id, statusList: ['requested'] };
    return this.requests.getAllServiceRequestsWithCount(filter, false).pipe(
      map(({ data }) => needText(data.serviceRequestList.map(({ customUniqueRequestId }) => customUniqueRequestId))),
      catchError(() => of('Whether open service requests need it could not be found out.')),
      startWith(''),
    );
  }

  protected deleteTags({ id, name }: TagRecord): void {
    this.asked.set(null);
    this.isBusy.set(true);
    this.tagService
      .deleteTags(id)
      .pipe(
        tap(() => this.search('')),
        switchMap(() => this.lists.catchUp()),
        finalize(() => this.isBusy.set(false)),
      )
      .subscribe({
        next: () => this.tell(successNotice('Tag deleted successfully', name), this.isDeletedEvent),
        error: (error: unknown) => this.tell(errorNotice(error, name), this.isDeletedEvent),
      });
  }
}
