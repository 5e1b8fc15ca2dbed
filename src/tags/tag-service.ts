import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { path } from '../core/clients/address';
import { Backend } from '../core/clients/backend';
import { Outcomes, seenGone, seenIn } from '../core/clients/outcome';
import type { Answer } from '../core/records/answers';
import type { NewTag, TagRecord } from '../core/records/order-forms';

const creationOf = (name: string) => `creation of the tag ${name}`;

/** The client of tags. */
@Injectable({ providedIn: 'root' })
export class TagService {
  private readonly backend = inject(Backend);
  private readonly outcomes = inject(Outcomes);

  /** Oldest first. */
  getAllTags(): Observable<Answer<TagRecord[]>> {
    return this.backend.read('tagmanagement/api/tag');
  }

  createTags(tag: NewTag): Observable<unknown> {
    const { name, description } = tag;
    return this.backend.send('POST', 'tagmanagement/api/tag', {
      body: tag,
      subject: creationOf(name),
      outcome: seenIn(this.getAllTags(), ({ data }) =>
        data.some((each) => each.name === name && each.description === description),
      ),
    });
  }

  /** Whether the creation of this tag was not answered. A tag of that name in the list is then the same one. */
  isInDoubt(name: string): boolean {
    return this.outcomes.isInDoubt(creationOf(name));
  }

  deleteTags(id: string): Observable<unknown> {
    return this.backend.send('DELETE', () => path`tagmanagement/api/tag/${id}`, {
      outcome: seenGone(this.getAllTags().pipe(map(({ data }) => data.find((tag) => tag.id === id)))),
    });
  }
}
