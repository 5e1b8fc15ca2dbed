import { Component, effect, ElementRef, inject, input, output, untracked, viewChild } from '@angular/core';
import type { OvelPreorderRequest } from '../../core/records/pre-orders';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { PreorderFormListViewComponent } from './preorder-form-list-view';
import { PreorderFormViewEditComponent } from './preorder-form-view-edit';
import { PreorderSession } from '../preorder-session';

/** The table beside the details of one pre-order; in narrow windows above them. */
@Component({
  selector: 'app-preorder-form-list',
  imports: [PreorderFormListViewComponent, PreorderFormViewEditComponent],
  template: `
    <app-preorder-form-list-view
      [ovelRequestList]="list()"
      [selectedId]="selected()?.id"
      (selectRow)="choose($event)"
      (deleted)="deleted.emit($event)"
      (sorted)="sorted.emit()"
      (endReached)="endReached.emit()"
      (refreshList)="isUpdated.emit()"
    />
    <app-preorder-form-view-edit #details [ovelRequestList]="selected()" (refreshList)="isUpdated.emit()" />
  `,
  styles: `
    :host {
      display: grid;
      grid-template: minmax(0, 1fr) / minmax(0, 8fr) minmax(0, 4fr);
      height: 100%;
    }
    app-preorder-form-view-edit {
      border-left: 0.0625rem solid rgba(var(--ui-1), var(--opacity-6));
    }
    :host(.narrow) {
      display: block;
      overflow: auto;
    }
    :host(.narrow) > * {
      height: 100%;
    }
    /* The title of the details shows that there is more below. */
    :host(.narrow) app-preorder-form-list-view {
      height: calc(100% - 3.5rem);
    }
    :host(.narrow) app-preorder-form-view-edit {
      border: 0;
    }
  `,
  host: { '[class.narrow]': '!screen.isDesktopView' },
})
export class PreorderFormListComponent {
  protected readonly screen = inject(ScreenMode);
  private readonly details = viewChild.required<string, ElementRef<HTMLElement>>('details', { read: ElementRef });

  readonly list = input<readonly OvelPreorderRequest[]>([]);
  readonly selected = input<OvelPreorderRequest>();
  readonly chosen = output<OvelPreorderRequest>();
  readonly deleted = output<OvelPreorderRequest>();
  readonly sorted = output<void>();
  readonly endReached = output<void>();
  /** The list has to be read again. */
  readonly isUpdated = output<void>();

  constructor() {
    const session = inject(PreorderSession);
    // The title below the table offers the edit too.
    effect(() => {
      if (session.isEditing()) untracked(() => this.showDetails());
    });
  }

  /** Whoever chooses wants to read. */
  protected choose(record: OvelPreorderRequest): void {
    this.chosen.emit(record);
    this.showDetails();
  }

  /** Narrow windows have them below the table. */
  private showDetails(): void {
    if (!this.screen.isDesktopView) this.details().nativeElement.scrollIntoView({ behavior: 'smooth' });
  }
}
