import { computed, inject, Injectable, signal } from '@angular/core';
import { map, type Observable } from 'rxjs';
import type { TagRecord } from '../core/records/order-forms';
import { TagService } from './tag-service';

/** The tags of the organization as last read. The page of tags provides it for its parts. */
@Injectable()
export class TagLists {
  private readonly tags = inject(TagService);
  private newestRead = 0;

  /** Oldest first. */
  readonly all = signal<readonly TagRecord[]>([]);
  /** At most five, the newest first. */
  readonly latest = computed(() => this.all().slice(-5).reverse());

  /** Reads all tags. If another read begins meanwhile, the older answer is ignored. */
  refresh(): Observable<void> {
    const read = ++this.newestRead;
    return this.tags.getAllTags().pipe(
      map(({ data }) => {
        if (read === this.newestRead) this.all.set(data ?? []);
      }),
    );
  }
}
