import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { catchError, map, of } from 'rxjs';
import { UserService } from '../core/clients/user-service';
import type { TagRecord } from '../core/records/order-forms';
import type { LinkedProcedure } from '../core/records/procedures';
import { UserRole } from '../core/records/users';
import { UiKitModule } from '../kit/angular';
import type { SearchRecord } from '../kit/foundation/search/vx-search';
import { ProcedureSearchComponent } from '../procedures/procedure-search';
import { TagsComponent } from '../tags/tags';

export interface OrderFormFilterChoice {
  requesters: readonly { id: string; name: string }[];
  procedures: readonly LinkedProcedure[];
  tags: readonly TagRecord[];
}

/** Restricts the list of order forms. Nothing counts before "Apply". It exists while it is open. */
@Component({
  selector: 'app-order-form-filter-dialog',
  imports: [ProcedureSearchComponent, TagsComponent, UiKitModule],
  template: `
    <vx-modal
      id="filterId"
      label="Apply Filter"
      modalWidth="min(36rem, 95vw)"
      modalHeight="80vh"
      visible
      (modal-closed)="closed.emit()"
    >
      <vx-accordion label="Requesters Associated" expanded>
        <vx-search
          #box
          id="searchBoxEmail"
          label="Type to filter Requesters"
          multiline
          wholeString
          [fields]="['id', 'name']"
          [searchArray]="requesterList()"
          (search)="selectedRequester($any($event).detail, box.value); box.value = ''"
        />
        <vx-text size="title-2" color="secondary">Filtered Requesters ({{ requesters().length }})</vx-text>
        <div class="chips" role="list" aria-label="Requesters">
          @for (requester of requesters(); track requester.id) {
            <vx-tag role="listitem" removable [label]="requester.name" (closed)="removeAssociatedUser(requester.id)" />
          } @empty {
            <vx-text size="body-1" color="secondary">No Requester added</vx-text>
          }
        </div>
      </vx-accordion>
      <vx-accordion label="Procedures" expanded>
        <app-procedure
          [isEditModeOn]="true"
          [isFilteredProcedure]="true"
          [userProcedure]="procedures()"
          (procedureModified)="procedures.set([...$event])"
        />
        @if (!procedures().length) {
          <vx-text size="body-1" color="secondary">No Procedure added</vx-text>
        }
      </vx-accordion>
      <vx-accordion label="Tags" expanded>
        <app-tags
          [isEditMode]="true"
          [isFilteredTag]="true"
          [selectedTagList]="tags()"
          (getTags)="tags.set([...$event])"
        />
      </vx-accordion>
      <vx-button slot="footer" label="Reset" color="secondary" (click)="reset()" />
      <vx-button
        slot="footer"
        id="applyFilter"
        label="Apply"
        (click)="applied.emit({ requesters: requesters(), procedures: procedures(), tags: tags() })"
      />
    </vx-modal>
  `,
  styles: `
    .chips {
      display: flex;
      flex-wrap: wrap;
      gap: 0.5rem;
    }
  `,
})
export class OrderFormFilterDialogComponent {
  /** What is in force. */
  readonly choice = input.required<OrderFormFilterChoice>();
  readonly applied = output<OrderFormFilterChoice>();
  readonly closed = output<void>();

  // Copies of their own, because the pickers change what they are given.
  protected readonly requesters = linkedSignal(() => [...this.choice().requesters]);
  protected readonly procedures = linkedSignal(() => [...this.choice().procedures]);
  protected readonly tags = linkedSignal(() => [...this.choice().tags]);

  private readonly users = toSignal(
    inject(UserService)
      .getAllUsers(UserRole.Requester)
      .pipe(
        map(({ data }) => data ?? []),
        // Nobody is offered then.
        catchError((error: unknown) => {
          console.error(error);
          return of([]);
        }),
      ),
    { initialValue: [] },
  );
  protected readonly requesterList = computed(() =>
    this.users().map(({ id, firstName, lastName }) => ({ id, name: `${firstName} ${lastName}` })),
  );

  protected selectedRequester(chosen: SearchRecord | null, text: string): void {
    const requester = this.requesterList().find(({ id }) => id === (chosen?.['id'] ?? text));
    if (!requester || this.requesters().some(({ id }) => id === requester.id)) return;
    this.requesters.update((requesters) => [...requesters, requester]);
  }

  protected removeAssociatedUser(id: string): void {
    this.requesters.update((requesters) => requesters.filter((requester) => requester.id !== id));
  }

  protected reset(): void {
    this.requesters.set([]);
    this.procedures.set([]);
    this.tags.set([]);
  }
}
