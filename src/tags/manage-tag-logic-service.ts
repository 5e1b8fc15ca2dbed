import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import type { TagRecord } from '../core/records/order-forms';
import { type CombinedTagLists, TagService } from './tag-service';

/** Keeps the tag lists of the tag page up to date, and tells the newest tags from the order of their creation. */
@Injectable({ providedIn: 'root' })
export class ManageTagLogicService {
  private readonly tags = inject(TagService);
  private newestRead = 0;

  allTags: TagRecord[] = [];
  latestTags: TagRecord[] = [];
  combinedAllAndRecentTags: Partial<CombinedTagLists> = {};

  createAllAndLatestTagList(tags: readonly TagRecord[]): CombinedTagLists {
    this.allTags = tags.map(({ id, name, description, isMandatoryTag, createdOn }) => ({
      id,
      name,
      description,
      isMandatoryTag,
      createdOn,
    }));
    this.latestTags = this.allTags.slice(-5).reverse();
    this.combinedAllAndRecentTags = { allTags: this.allTags, latestTags: this.latestTags };
    // Readers sort and shorten their lists, so each gets lists of its own.
    return { allTags: [...this.allTags], latestTags: [...this.latestTags] };
  }

  /** Reads all tags and publishes their lists, unless a later read has begun meanwhile. */
  refresh(): Observable<void> {
    const read = ++this.newestRead;
    return this.tags.getAllTagsAPI().pipe(
      map(({ data }) => {
        if (read === this.newestRead) this.tags.tagList$.next(this.createAllAndLatestTagList(data ?? []));
      }),
    );
  }
}
