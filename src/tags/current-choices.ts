import { inject, Injectable } from '@angular/core';
import { forkJoin, map, type Observable } from 'rxjs';
import { ProcedureService } from '../core/clients/procedure-service';
import type { TagRecord } from '../core/records/order-forms';
import type { LinkedProcedure } from '../core/records/procedures';
import { keepOffered } from '../core/state/editing/offered-choices';
import { readBeside } from '../core/state/editing/read-beside';
import { TagService } from './tag-service';

/** A record that people choose tags and procedures for. */
interface Choosing {
  tags?: TagRecord[] | null;
  procedures?: LinkedProcedure[] | null;
}

/** The tags and procedures that exist as a record is saved. The services drop all others without a word. */
@Injectable({ providedIn: 'root' })
export class CurrentChoices {
  private readonly tags = inject(TagService);
  private readonly procedures = inject(ProcedureService);
  private known: ReadonlySet<string> | undefined;

  /** Reads them together with the record. */
  beside<T>(record: Observable<T>): Observable<T> {
    const choices = forkJoin([this.tags.getAllTags(), this.procedures.getAllProcedures()]).pipe(
      map((answers) => new Set(answers.flatMap(({ data }) => (data ?? []).map(({ id }) => id)))),
    );
    return readBeside(record, choices, (known) => (this.known = known));
  }

  /** Takes from a record what exists no more, and returns texts that name it. */
  settle(record: Choosing): string[] {
    const { known } = this;
    if (!known) return [];
    const tags = keepOffered(
      record.tags ?? [],
      ({ id }) => known.has(id),
      (tag) => tag.name,
    );
    const procedures = keepOffered(
      record.procedures ?? [],
      ({ procedureId }) => known.has(procedureId),
      ({ procedureName }) => procedureName,
    );
    if (tags.told.length) record.tags = tags.kept;
    if (procedures.told.length) record.procedures = procedures.kept;
    return [...tags.told, ...procedures.told];
  }
}
