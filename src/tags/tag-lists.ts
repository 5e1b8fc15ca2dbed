import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, type Observable, of, tap } from 'rxjs';
import type { TagRecord } from '../core/records/order-forms';
import { untilRead } from '../core/time/poll';
import { TagService } from './tag-service';

/** The tags of the organization as last read. The page of tags provides it for its parts. */
@Injectable()
export class TagLists {
  private readonly tags = inject(TagService);
  private readonly page = inject(DestroyRef);
  private newestRead = 0;

  /** Oldest first. */
  readonly all = signal<readonly TagRecord[]>([]);
  /** At most five, the newest first. */
  readonly latest = computed(() => this.all().slice(-5).reverse());

  /** Reads all tags. If another read begins meanwhile, the older answer is ignored. */
  refresh(): Observable<object> {
    const read = ++this.newestRead;
    return this.tags.getAllTags().pipe(
      tap(({ data }) => {
        if (read === this.newestRead) this.all.set(data ?? []);
      }),
    );
  }

  /**
   * Reads all tags after a step that has succeeded. That remains a success if they cannot be read now: it then happens as
   * soon as there is a connection.
   */
  catchUp(): Observable<unknown> {
    return this.refresh().pipe(
      catchError(() => {
        if (!this.page.destroyed) {
          untilRead(() => this.refresh())
            .pipe(takeUntilDestroyed(this.page))
            .subscribe();
        }
        return of(undefined);
      }),
    );
  }
}
