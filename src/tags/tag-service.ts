import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { path } from '../core/clients/address';
import { Backend } from '../core/clients/backend';
import { seenIn } from '../core/clients/outcome';
import type { Answer } from '../core/records/answers';
import type { NewTag, TagRecord } from '../core/records/order-forms';

/** The client of tags. */
@Injectable({ providedIn: 'root' })
export class TagService {
  private readonly backend = inject(Backend);

  /** Oldest first. */
  getAllTags(): Observable<Answer<TagRecord[]>> {
    return this.backend.read('tagmanagement/api/tag');
  }

  createTags(tag: NewTag): Observable<unknown> {
    const { name, description } = tag;
    return this.backend.send('POST', 'tagmanagement/api/tag', {
      body: tag,
      outcome: seenIn(this.getAllTags(), ({ data }) =>
        data.some((each) => each.name === name && each.description === description),
      ),
    });
  }

  deleteTags(id: string): Observable<unknown> {
    return this.backend.send('DELETE', () => path`tagmanagement/api/tag/${id}`, { outcome: 'repeatable' });
  }
}
