import { Component, computed, inject, input, signal } from '@angular/core';
import { type LinkedProcedure, ProcedureEditMode, ProcedureSelectionAction } from '../core/records/procedures';
import { TruncatePipe } from '../core/ui/pipes/truncate-pipe';
import { UiKitModule } from '../kit/angular';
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
  readonly procedureIdSufix = input<string | undefined>('');

  protected readonly isVisible = signal(true);
  protected readonly isEditing = computed(() => this.isEdit() === ProcedureEditMode.EDIT);
  protected readonly head = computed(() => this.procedure().parentProcedureName.procedureName);
  protected readonly members = computed(() => {
    const chosen = new Set(this.selectedProcedure().map(({ procedureId }) => procedureId));
    return this.procedure().ChildProcedures.map((procedure) => ({
      procedure,
      isChosen: chosen.has(procedure.procedureId),
      path: pathBelowRoot(procedure.parentHierarchy),
    }));
  });
  protected readonly chosenCount = computed(() => this.members().filter(({ isChosen }) => isChosen).length);

  protected choose(procedure: LinkedProcedure, isActive: boolean): void {
    this.service.procedureSelectedFromSelectDesign.next({ ProcedureDetails: procedure, string: action(isActive) });
  }

  protected chooseAll(isActive: boolean): void {
    this.service.allChildProceduresSelected.next({
      ProcedureDetails: this.procedure().ChildProcedures,
      string: action(isActive),
    });
  }
}
