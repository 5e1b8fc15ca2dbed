import { Component, computed, inject, input, signal } from '@angular/core';
import { type LinkedProcedure, ProcedureEditMode, ProcedureSelectionAction } from '../core/records/procedures';
import { TruncatePipe } from '../core/ui/pipes/truncate-pipe';
import { UiKitModule } from '../kit/angular';
import { inPortions } from './in-portions';
import type { ProcedureGroup } from './procedure-groups';
import { pathBelowRoot } from './procedure-lists';
import { ProcedureService } from './procedure-service';

const action = (isActive: boolean) => (isActive ? ProcedureSelectionAction.ADD : ProcedureSelectionAction.REMOVE);

/** The procedures below one root: tags to read, boxes to choose from. */
@Component({
  selector: 'app-procedure-accordion',
  imports: [UiKitModule, TruncatePipe],
  templateUrl: './procedure-accordion.html',
  styleUrl: './procedure-accordion.css',
})
export class ProcedureAccordionComponent {
  private readonly service = inject(ProcedureService);
  readonly isEdit = input<ProcedureEditMode | undefined>(ProcedureEditMode.DISABLE);
  readonly procedure = input.required<ProcedureGroup>();
  readonly selectedProcedure = input<readonly LinkedProcedure[]>([]);
  /** Tells the groups of several lists on one page apart. */
  readonly procedureIdSuffix = input<string | undefined>('');

  protected readonly isVisible = signal(true);
  protected readonly isEditing = computed(() => this.isEdit() === ProcedureEditMode.EDIT);
  protected readonly head = computed(() => this.procedure().parentProcedureName.procedureName);
  protected readonly all = computed(() => this.procedure().ChildProcedures);
  private readonly chosenIds = computed(() => new Set(this.selectedProcedure().map(({ procedureId }) => procedureId)));
  protected readonly chosenCount = computed(
    () => this.all().filter(({ procedureId }) => this.chosenIds().has(procedureId)).length,
  );
  private readonly drawn = inPortions(this.all, 20);
  protected readonly members = computed(() =>
    this.drawn().map((procedure) => ({
      procedure,
      isChosen: this.chosenIds().has(procedure.procedureId),
      // A root that came after one of its procedures has no path below itself.
      path: pathBelowRoot(procedure.parentHierarchy) || procedure.procedureName,
    })),
  );

  protected choose(procedure: LinkedProcedure, isActive: boolean): void {
    this.service.procedureSelectedFromSelectDesign.next({ ProcedureDetails: procedure, string: action(isActive) });
  }

  protected chooseAll(isActive: boolean): void {
    this.service.allChildProceduresSelected.next({
      ProcedureDetails: this.all(),
      string: action(isActive),
    });
  }
}
