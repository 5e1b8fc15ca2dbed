import {
  booleanAttribute,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  type OnChanges,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, map, type Observable, of, Subject, switchMap, tap } from 'rxjs';
import type { Answer } from '../core/records/answers';
import { buildProcedureHierarchy, type LinkedProcedure, pathOf, type Procedure } from '../core/records/procedures';
import { KeepsPlaceDirective } from '../core/ui/directives/keeps-place-directive';
import { RemovablesComponent } from '../core/ui/removables';
import { ResultCountComponent } from '../core/ui/result-count';
import { kitElements } from '../kit/angular';
import { VxDropdownProxy } from '../kit/angular/vx-dropdown-proxy';
import { inPortions } from '../core/ui/in-portions';
import { sortProcedures } from './procedure-lists';
import { ProcedureService } from '../core/clients/procedure-service';

/** How many chips show at first. */
const shortList = 4;

const toLinked = (procedureId: string, path: string): LinkedProcedure => ({
  procedureId,
  procedureName: path.slice(path.lastIndexOf('>') + 1),
  parentHierarchy: path,
});

const byPath = (list: readonly LinkedProcedure[]) => sortProcedures(list, pathOf);

/** "Cardiology>Echo>Stress test" is "Car>Ech>Stress test" on its chip. */
function shortPath(procedure: LinkedProcedure): string {
  const names = pathOf(procedure).split('>');
  return names.map((name, index) => (index < names.length - 1 ? name.slice(0, 3) : name)).join('>');
}

/** Lets the user choose procedures by name or level by level. The owner keeps the list of chosen ones. */
@Component({
  selector: 'app-procedure',
  hostDirectives: [KeepsPlaceDirective],
  imports: [RemovablesComponent, ResultCountComponent, kitElements],
  templateUrl: './procedure-search.html',
  styleUrl: './procedure-search.css',
})
export class ProcedureSearchComponent implements OnChanges {
  private readonly service = inject(ProcedureService);

  readonly isEditModeOn = input(false, { transform: booleanAttribute });
  readonly userProcedure = input<readonly LinkedProcedure[] | null>();
  readonly isFilteredProcedure = input(false, { transform: booleanAttribute });
  readonly componentUsedIn = input<string>();
  readonly editModeSelectedRequest = input<readonly { id: string }[] | null>();
  readonly procedureModified = output<LinkedProcedure[]>();
  /** For a list that is only read: the ids of the selected chips. */
  readonly selectedProcedures = output<string[]>();

  private readonly field = viewChild(VxDropdownProxy);
  protected readonly text = signal('');
  protected readonly loading = signal(false);
  protected readonly errorOccurred = signal(false);
  protected readonly noRecordFlag = signal(false);
  protected readonly entries = signal<readonly LinkedProcedure[]>([]);
  /** In portions, because a search may find the whole catalogue. */
  protected readonly shownEntries = inPortions(this.entries, 50);
  /** The path of the entry whose finer procedures are offered. */
  private previousProcedure = '';
  private readonly loads = new Subject<Observable<readonly LinkedProcedure[]>>();

  protected readonly show = signal(false);
  protected readonly chips = linkedSignal(() => this.userProcedure() ?? []);
  protected readonly shownChips = computed(() =>
    (this.show() ? this.chips() : this.chips().slice(0, shortList)).map((chip) => ({ chip, label: shortPath(chip) })),
  );
  protected readonly hiddenCount = computed(() => this.chips().length - shortList);
  protected readonly userSelectedProcedures = signal<readonly string[]>([]);

  constructor() {
    this.loads
      .pipe(
        switchMap((load) =>
          load.pipe(
            catchError(() => {
              this.errorOccurred.set(true);
              return of(null);
            }),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((entries) => {
        this.loading.set(false);
        this.entries.set(entries ?? []);
        // Close the list if there is an error, because it would cover the message below the field.
        this.setOpen(Boolean(entries?.length) || this.noRecordFlag());
        // Quick hands have left the field by now.
        if (!this.hasFocus()) this.takeTyped();
      });
  }

  ngOnChanges(): void {
    const [only, ...others] = this.chips();
    if (this.componentUsedIn() === 'updateservicerequest') {
      this.userSelectedProcedures.set((this.editModeSelectedRequest() ?? []).map(({ id }) => id));
    } else if (only && !others.length) {
      this.select(only, true);
    }
  }

  /** Empties the search field; chips and offered procedures stay. */
  clearDropDown(): void {
    this.text.set('');
  }

  protected handleClick(event: Event): void {
    const field = this.field()?.element;
    // The field opens or closes by itself after this event.
    if (event.target === field && !field?.active && !(this.text() && this.entries().length)) this.search();
  }

  protected handleKey(event: KeyboardEvent): void {
    // Ignore keys pressed on an entry, which handles them itself.
    if (event.target !== this.field()?.element) return;
    const isFresh = !this.text() && !this.entries().length && !this.loading() && !this.noRecordFlag();
    // Arrow down opens the list of an untouched field, as a click does.
    if (event.key === 'Enter' || (event.key === 'ArrowDown' && isFresh)) this.search();
  }

  protected leave({ relatedTarget }: FocusEvent): void {
    if (!this.field()?.element.contains(relatedTarget as Node | null)) this.takeTyped();
  }

  /** Picks the procedure whose name was typed: whoever leaves the field and presses "Apply" means it. */
  private takeTyped(): void {
    const name = this.text().trim().toLowerCase();
    const alike = this.entries().filter(({ procedureName }) => procedureName.toLowerCase() === name);
    if (alike.length === 1) this.pick(alike[0]!);
  }

  protected search(text = this.text()): void {
    this.text.set(text);
    const name = text.slice(text.lastIndexOf('>') + 1);
    if (name.trim()) this.find(this.service.getProcedureByName(name));
    else this.loadRoots();
  }

  protected pick(entry: LinkedProcedure): void {
    const { procedureId } = entry;
    const path = pathOf(entry);
    const chips = this.chips();
    const replaced = this.previousProcedure;
    const kept = replaced ? chips.filter((chip) => chip.parentHierarchy !== replaced) : chips;
    const isNew = !kept.some((chip) => chip.procedureId === procedureId);
    if (isNew || kept.length < chips.length) {
      this.change(isNew ? [...kept, toLinked(procedureId, path)] : kept);
    }
    this.text.set('');
    this.load(
      this.service.getProcedureDetails(procedureId, true).pipe(
        map(({ data }) => byPath((data.finerProcedure ?? []).map(({ id, name }) => toLinked(id, `${path}>${name}`)))),
        tap((finer) => (this.previousProcedure = finer.length ? path : '')),
      ),
    );
  }

  protected remove({ procedureId }: LinkedProcedure): void {
    this.change(this.chips().filter((chip) => chip.procedureId !== procedureId));
  }

  protected select({ procedureId }: LinkedProcedure, isActive: boolean): void {
    const others = this.userSelectedProcedures().filter((id) => id !== procedureId);
    this.userSelectedProcedures.set(isActive ? [...others, procedureId] : others);
    this.selectedProcedures.emit([...this.userSelectedProcedures()]);
  }

  private loadRoots(): void {
    this.find(this.service.getParentProcedure());
  }

  private find(answer: Observable<Answer<Procedure[]>>): void {
    this.load(
      answer.pipe(
        map(({ data }) => byPath((data ?? []).map(buildProcedureHierarchy))),
        tap((found) => this.noRecordFlag.set(!found.length)),
      ),
    );
  }

  /** Loads entries. It cancels a load that is still under way. */
  private load(entries: Observable<readonly LinkedProcedure[]>): void {
    this.previousProcedure = '';
    this.entries.set([]);
    this.loading.set(true);
    this.errorOccurred.set(false);
    this.noRecordFlag.set(false);
    this.loads.next(entries);
  }

  private change(chips: readonly LinkedProcedure[]): void {
    this.chips.set(chips);
    this.procedureModified.emit(
      chips.map((chip) => (chip.parentHierarchy ? toLinked(chip.procedureId, chip.parentHierarchy) : chip)),
    );
  }

  private hasFocus(): boolean {
    return Boolean(this.field()?.element.contains(document.activeElement));
  }

  private setOpen(isOpen: boolean): void {
    const field = this.field()?.element;
    // Open the list only if the focus is still in the field.
    if (field) field.active = isOpen && this.hasFocus();
  }
}
