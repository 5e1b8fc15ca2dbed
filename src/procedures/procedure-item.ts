import { Component, computed, effect, type ElementRef, input, output, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { debounceTime, Subject } from 'rxjs';
import { inPortions } from '../core/ui/in-portions';
import { TruncatePipe } from '../core/ui/pipes/truncate-pipe';
import { ResultCountComponent } from '../core/ui/result-count';
import { kitElements } from '../kit/angular';
import { ProcedureCheckboxComponent } from './procedure-checkbox';
import { searchProcedures } from './procedure-lists';
import type { ProcedureNode } from './procedure-tree';

/** More than fit into a column. */
const portion = 20;

/** One level of the tree: the procedures below the one that is highlighted in the column before. */
@Component({
  selector: 'app-procedure-item',
  imports: [kitElements, ProcedureCheckboxComponent, ResultCountComponent, TruncatePipe],
  template: `
    <vx-card [label]="label() | truncate: 20">
      <vx-search label="Search Procedure" (userChange)="typed.next($event)" />
      <app-result-count [count]="found().length" [term]="term()" [isFound]="!!term().trim()" />
      @if (found().length) {
        <ul #list>
          @for (entry of drawn(); track entry) {
            <li [class.highlighted]="entry === highlighted()" [attr.aria-current]="entry === highlighted() || null">
              <app-procedure-checkbox
                [procedure]="entry"
                [isParentProcedure]="isParentProcedure()"
                [selectionAllowed]="selectionAllowed()"
                (click)="afterSelectItem.emit(entry)"
                (afterChecked)="afterChecked.emit({ isActive: $event, procedure: entry })"
              />
            </li>
          }
        </ul>
      } @else {
        <vx-empty-state icon="studies" label="No procedures Found" />
      }
    </vx-card>
  `,
  styles: `
    ul {
      max-height: 50vh;
      margin: 0.5rem 0 0;
      padding: 0;
      overflow-y: auto;
      list-style: none;
    }
    vx-empty-state {
      padding-block: 1.5rem;
    }
    li:hover {
      background: rgba(var(--ui-1), var(--opacity-7));
    }
    .highlighted {
      background: rgba(var(--ui-1), var(--opacity-6));
    }
  `,
})
export class ProcedureItemComponent {
  readonly procedures = input.required<readonly ProcedureNode[]>();
  readonly label = input.required<string>();
  readonly highlighted = input<ProcedureNode>();
  readonly isParentProcedure = input(false);
  readonly selectionAllowed = input<boolean>();
  readonly afterSelectItem = output<ProcedureNode>();
  readonly afterChecked = output<{ isActive: boolean; procedure: ProcedureNode }>();
  /** Emits the search text and the entries that match. An empty text ends the search. */
  readonly searchProcedure = output<{ term: string; shown: readonly ProcedureNode[] }>();

  protected readonly typed = new Subject<string>();
  protected readonly term = signal('');
  protected readonly found = computed(() => searchProcedures(this.procedures(), this.term(), ({ name }) => name));
  protected readonly drawn = inPortions(this.found, portion);
  private readonly list = viewChild<ElementRef<HTMLElement>>('list');

  constructor() {
    this.typed.pipe(debounceTime(500), takeUntilDestroyed()).subscribe((text) => {
      this.term.set(text);
      this.searchProcedure.emit({ term: text.trim(), shown: this.found() });
    });
    effect(() => {
      this.found();
      this.list()?.nativeElement.scrollTo({ top: 0 });
    });
  }
}
