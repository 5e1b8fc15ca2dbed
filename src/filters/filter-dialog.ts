import { Component, input, linkedSignal, output } from '@angular/core';
import type { TagRecord } from '../core/records/order-forms';
import type { LinkedProcedure } from '../core/records/procedures';
import { UiKitModule } from '../kit/angular';
import { ProcedureSearchComponent } from '../procedures/procedure-search';
import { TagsComponent } from '../tags/tags';

export interface FilterChoice {
  procedures: readonly LinkedProcedure[];
  tags: readonly TagRecord[];
}

/**
 * Restricts a list by procedures and tags, and by what the owner puts above them. Nothing counts before "Apply". It exists
 * while it is open.
 */
@Component({
  selector: 'app-filter-dialog',
  host: { '[attr.id]': 'null' },
  imports: [ProcedureSearchComponent, TagsComponent, UiKitModule],
  template: `
    <vx-modal
      label="Apply Filter"
      modalWidth="min(36rem, 95vw)"
      modalHeight="80vh"
      visible
      [id]="id()"
      [sticky]="sticky()"
      (modal-closed)="closed.emit()"
    >
      @if (sticky()) {
        <vx-icon slot="functions" button icon="cancel" size="s" aria-label="Close" (click)="closed.emit()" />
      }
      <ng-content />
      <vx-accordion expanded [label]="procedureLabel()">
        <app-procedure
          [isEditModeOn]="true"
          [isFilteredProcedure]="true"
          [userProcedure]="procedures()"
          (procedureModified)="procedures.set([...$event])"
        />
      </vx-accordion>
      @if (hasTags()) {
        <vx-accordion label="Tags" expanded>
          <app-tags
            [isEditMode]="true"
            [isFilteredTag]="true"
            [selectedTagList]="tags()"
            (getTags)="tags.set([...$event])"
          />
        </vx-accordion>
      }
      <vx-button slot="footer" label="Reset" color="secondary" (click)="reset()" />
      <vx-button
        slot="footer"
        id="applyFilter"
        label="Apply"
        (click)="applied.emit({ procedures: procedures(), tags: tags() })"
      />
    </vx-modal>
  `,
})
export class FilterDialogComponent {
  readonly id = input('filterId');
  /** What is in force. */
  readonly choice = input.required<FilterChoice>();
  readonly procedureLabel = input('Procedure');
  readonly hasTags = input(true);
  /** Only its own buttons close it, not Escape or a press beside it. */
  readonly sticky = input(true);
  readonly applied = output<FilterChoice>();
  /** The owner empties its own part. */
  readonly resetClicked = output<void>();
  readonly closed = output<void>();

  // Copies of their own, because the pickers change what they are given.
  protected readonly procedures = linkedSignal(() => [...this.choice().procedures]);
  protected readonly tags = linkedSignal(() => [...this.choice().tags]);

  protected reset(): void {
    this.procedures.set([]);
    this.tags.set([]);
    this.resetClicked.emit();
  }
}
