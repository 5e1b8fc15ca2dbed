import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { path } from '../core/clients/address';
import { Backend } from '../core/clients/backend';
import { deletion, Outcomes, seenIn } from '../core/clients/outcome';
import type { Answer } from '../core/records/answers';
import type { NewTag, TagRecord } from '../core/records/order-forms';

/** The client of tags. */
@Injectable({ providedIn: 'root' })
export class TagService {
  private readonly backend = inject(Backend);
  private readonly outcomes = inject(Outcomes);

  /** Oldest first. */
  getAllTags(): Observable<Answer<TagRecord[]>> {
    return this.backend.read('tagmanagement/api/tag');
  }

  createTags(tag: NewTag, form: object): Observable<unknown> {
    const { name, description } = tag;
    return this.backend.send('POST', 'tagmanagement/api/tag', {
      body: tag,
      subject: name,
      form,
      outcome: seenIn(this.getAllTags(), ({ data }) =>
        data.some((each) => each.name === name && each.description === description),
      ),
    });
  }

  /** Whether the last creation from this form was not answered. A tag of that name in the list may be the same one. */
  isInDoubt(form: object): boolean {
    return this.outcomes.isInDoubt(form);
  }

  deleteTags(id: string): Observable<unknown> {
    const stored = this.getAllTags().pipe(map(({ data }) => data.find((tag) => tag.id === id)));
    return this.backend.send('DELETE', () => path`tagmanagement/api/tag/${id}`, deletion(id, stored));
  }
}
