import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, type Observable } from 'rxjs';
import { path } from '../core/clients/address';
import { Backend } from '../core/clients/backend';
import type { Answer } from '../core/records/answers';
import type { NewTag, TagRecord } from '../core/records/order-forms';

export interface CombinedTagLists {
  allTags: TagRecord[];
  /** At most five, the newest first. */
  latestTags: TagRecord[];
}

/** The client of tags, and the lists that the parts of the tag page share. */
@Injectable({ providedIn: 'root' })
export class TagService {
  private readonly backend = inject(Backend);

  /** Holds neither list until they are published for the first time. */
  readonly tagList$ = new BehaviorSubject<Partial<CombinedTagLists>>({});

  getAllTags(): Observable<Partial<CombinedTagLists>> {
    return this.tagList$.asObservable();
  }

  /** Oldest first. */
  getAllTagsAPI(): Observable<Answer<TagRecord[]>> {
    return this.backend.json('GET', 'tagmanagement/api/tag');
  }

  createTags(tag: NewTag): Observable<unknown> {
    return this.backend.json('POST', 'tagmanagement/api/tag', { body: tag });
  }

  deleteTags(id: string): Observable<unknown> {
    return this.backend.json('DELETE', () => path`tagmanagement/api/tag/${id}`);
  }
}
