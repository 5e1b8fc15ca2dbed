import { Component, effect, inject, input, model, output, signal, untracked, viewChild } from '@angular/core';
import { SubmitIconDirective } from '../core/ui/directives/submit-icon-directive';
import { ScreenMode } from '../core/state/frame/screen-mode';
import type { FilterChoice } from '../filters/filter-dialog';
import { kitElements } from '../kit/angular';
import { ProcedureSearchComponent } from '../procedures/procedure-search';
import { TagsComponent } from '../tags/tags';
import { PhonePageComponent } from './phone-page';

const nothing: FilterChoice = { procedures: [], tags: [] };
const copyOf = ({ procedures, tags }: FilterChoice) => ({ procedures: [...procedures], tags: [...tags] });

/** The page on which phones pick procedures and tags for a list. Nothing is applied before the user presses "Apply". */
@Component({
  selector: 'app-phone-filter',
  imports: [kitElements, PhonePageComponent, SubmitIconDirective, ProcedureSearchComponent, TagsComponent],
  template: `
    <app-phone-page label="FILTER" [isOpen]="isOpen() && screen.isMobileView">
      <vx-icon closes slot="left" id="back-button" button icon="cancel" aria-label="Cancel" (click)="cancelFilter()" />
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
  /** Stays true while a wider layout hides the page, which then comes back with its picks. */
  readonly isOpen = model(false);
  /** What the list is filtered by now. */
  readonly choice = input<FilterChoice>();
  readonly applied = output<FilterChoice>();

  protected readonly screen = inject(ScreenMode);
  private readonly procedureSearch = viewChild(ProcedureSearchComponent);
  protected readonly picks = signal(copyOf(nothing));
  /** What was reset without being applied. The next opening brings it back. */
  private left?: FilterChoice;

  constructor() {
    effect(() => {
      if (!this.isOpen()) return;
      this.picks.set(copyOf(this.left ?? untracked(this.choice) ?? nothing));
      this.left = undefined;
    });
  }

  /** The pickers change the lists that they are given, so each gets a copy. */
  protected pick(change: Partial<FilterChoice>): void {
    this.picks.update((picks) => copyOf({ ...picks, ...change }));
  }

  protected resetFilter(): void {
    this.procedureSearch()?.clearDropDown();
    const picks = this.picks();
    if (picks.procedures.length || picks.tags.length) this.left = picks;
    this.picks.set(copyOf(nothing));
  }

  protected cancelFilter(): void {
    this.isOpen.set(false);
  }

  protected applyFilter(): void {
    this.left = undefined;
    this.isOpen.set(false);
    this.applied.emit(copyOf(this.picks()));
  }
}
