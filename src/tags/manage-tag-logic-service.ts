import { Injectable } from '@angular/core';
import type { TagRecord } from '../core/records/order-forms';
import type { CombinedTagLists } from './tag-service';

/** Tells the newest tags from a list that the backend keeps in the order of creation. */
@Injectable({ providedIn: 'root' })
export class ManageTagLogicService {
  allTags: TagRecord[] = [];
  latestTags: TagRecord[] = [];
  combinedAllAndRecentTags: Partial<CombinedTagLists> = {};

  createAllandLatestTagList(tags: readonly TagRecord[]): CombinedTagLists {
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
}
