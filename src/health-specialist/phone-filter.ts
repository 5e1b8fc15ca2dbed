import { Component, effect, model, output, signal, untracked, viewChild } from '@angular/core';
import type { TagRecord } from '../core/records/order-forms';
import type { LinkedProcedure } from '../core/records/procedures';
import { SubmitIconDirective } from '../core/ui/directives/submit-icon-directive';
import { kitElements } from '../kit/angular';
import { ProcedureSearchComponent } from '../procedures/procedure-search';
import { TagsComponent } from '../tags/tags';
import { PhonePageComponent } from './phone-page';

interface Picks {
  procedures: LinkedProcedure[];
  tags: TagRecord[];
}

export interface AppliedFilter {
  selectedProcedureList: string[];
  /** Ids joined by ",". */
  selectedTagList: string;
  /** How many of the two filters are in use, for the badge of the filter icon. */
  count: string | undefined;
}

const copyOf = ({ procedures, tags }: Picks): Picks => ({ procedures: [...procedures], tags: [...tags] });
const nothing: Picks = { procedures: [], tags: [] };

/** The page on which phones pick procedures and tags for a list. Nothing is applied before the user presses "Apply". */
@Component({
  selector: 'app-phone-filter',
  imports: [kitElements, PhonePageComponent, SubmitIconDirective, ProcedureSearchComponent, TagsComponent],
  template: `
    <app-phone-page label="FILTER" [isOpen]="isOpen()" (closed)="cancelFilter()">
      <vx-icon slot="left" id="back-button" button icon="cancel" aria-label="Cancel" (click)="cancelFilter()" />
      <vx-icon slot="right" id="reset-settings-action" button icon="reset" aria-label="Reset" (click)="resetFilter()" />
      <vx-icon appSubmitIcon id="submit-button" aria-label="Apply" (click)="applyFilter()" />
      <ng-template #content>
        <vx-accordion label="Procedure" expanded>
          <app-procedure
            [isEditModeOn]="true"
            [isFilteredProcedure]="true"
            [userProcedure]="picks().procedures"
            (procedureModified)="pick({ procedures: $event })"
          />
        </vx-accordion>
        <vx-accordion label="Tags" expanded>
          <app-tags
            [selectedTagList]="picks().tags"
            [isEditMode]="true"
            [isFilteredTag]="true"
            (getTags)="pick({ tags: $event })"
          />
        </vx-accordion>
      </ng-template>
    </app-phone-page>
  `,
  styles: `
    vx-accordion {
      margin-bottom: 1rem;
    }
  `,
})
export class PhoneFilterComponent {
  readonly isOpen = model(false);
  readonly applied = output<AppliedFilter>();

  private readonly procedureSearch = viewChild(ProcedureSearchComponent);
  protected readonly picks = signal(copyOf(nothing));
  /**
   * The picks to start with at the next opening: those last applied, or those cleared by a reset that was not applied.
   */
  private saved = nothing;

  constructor() {
    effect(() => {
      if (this.isOpen()) untracked(() => this.picks.set(copyOf(this.saved)));
    });
  }

  /** The pickers change the lists that they are given, so each gets a copy. */
  protected pick(change: Partial<Picks>): void {
    this.picks.update((picks) => copyOf({ ...picks, ...change }));
  }

  protected resetFilter(): void {
    this.procedureSearch()?.clearDropDown();
    const picks = this.picks();
    if (picks.procedures.length || picks.tags.length) this.saved = picks;
    this.picks.set(copyOf(nothing));
  }

  protected cancelFilter(): void {
    this.isOpen.set(false);
  }

  protected applyFilter(): void {
    const { procedures, tags } = (this.saved = copyOf(this.picks()));
    const count = Number(procedures.length > 0) + Number(tags.length > 0);
    this.isOpen.set(false);
    this.applied.emit({
      selectedProcedureList: procedures.map(({ procedureId }) => procedureId),
      selectedTagList: tags.map(({ id }) => id).join(),
      count: count ? String(count) : undefined,
    });
  }
}
