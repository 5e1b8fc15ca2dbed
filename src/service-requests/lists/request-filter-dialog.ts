import { Component, inject, input, linkedSignal, output } from '@angular/core';
import type { TagRecord } from '../../core/records/order-forms';
import type { LinkedProcedure } from '../../core/records/procedures';
import { CommonService } from '../../core/state/common-service';
import { UiKitModule } from '../../kit/angular';
import { ProcedureSearchComponent } from '../../procedures/procedure-search';
import { TagsComponent } from '../../tags/tags';

export interface RequestFilterChoice {
  /** The text of the range field. */
  dates: string;
  procedures: LinkedProcedure[];
  tags: TagRecord[];
}

/** The filters that have no place above the list. Nothing counts before "Apply". It exists while it is open. */
@Component({
  selector: 'app-request-filter-dialog',
  imports: [ProcedureSearchComponent, TagsComponent, UiKitModule],
  template: `
    <vx-modal id="filterId" label="Apply Filter" modalWidth="min(36rem, 95vw)" modalHeight="80vh" sticky visible>
      <vx-icon slot="functions" button icon="cancel" size="s" aria-label="Close" (click)="closed.emit()" />
      @if (!screen.isDesktopView) {
        <vx-datepicker
          id="rangeDateElement"
          range
          months="1"
          [label]="dateLabel()"
          [value]="dates()"
          (userChange)="dates.set($event)"
        />
      }
      <vx-accordion label="Procedure" expanded>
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
        (click)="applied.emit({ dates: dates(), procedures: procedures(), tags: tags() })"
      />
    </vx-modal>
  `,
  styles: `
    vx-datepicker {
      display: block;
      margin-bottom: 1rem;
    }
  `,
})
export class RequestFilterDialogComponent {
  protected readonly screen = inject(CommonService).screen;

  /** What is in force. */
  readonly choice = input.required<RequestFilterChoice>();
  readonly dateLabel = input.required<string>();
  readonly hasTags = input(false);
  readonly applied = output<RequestFilterChoice>();
  readonly closed = output<void>();

  // Copies of their own, because the pickers change what they are given.
  protected readonly dates = linkedSignal(() => this.choice().dates);
  protected readonly procedures = linkedSignal(() => [...this.choice().procedures]);
  protected readonly tags = linkedSignal(() => [...this.choice().tags]);

  protected reset(): void {
    this.dates.set('');
    this.procedures.set([]);
    this.tags.set([]);
  }
}
