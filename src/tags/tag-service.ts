import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { path } from '../core/clients/address';
import { Backend } from '../core/clients/backend';
import type { Answer } from '../core/records/answers';
import type { NewTag, TagRecord } from '../core/records/order-forms';

/** The client of tags. */
@Injectable({ providedIn: 'root' })
export class TagService {
  private readonly backend = inject(Backend);

  /** Oldest first. */
  getAllTags(): Observable<Answer<TagRecord[]>> {
    return this.backend.json('GET', 'tagmanagement/api/tag');
  }

  createTags(tag: NewTag): Observable<unknown> {
    return this.backend.json('POST', 'tagmanagement/api/tag', { body: tag });
  }

  deleteTags(id: string): Observable<unknown> {
    return this.backend.json('DELETE', () => path`tagmanagement/api/tag/${id}`);
  }
}
