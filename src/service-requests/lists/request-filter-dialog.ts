import { Component, type ElementRef, inject, input, linkedSignal, output, viewChild } from '@angular/core';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { type FilterChoice, FilterDialogComponent } from '../../filters/filter-dialog';
import { kitElements } from '../../kit/angular';

export interface RequestFilterChoice extends FilterChoice {
  /** The text of the range field. */
  dates: string;
}

/** The filters that do not fit above the list: in narrower windows also the dates. Exists only while it is open. */
@Component({
  selector: 'app-request-filter-dialog',
  imports: [FilterDialogComponent, kitElements],
  template: `
    <app-filter-dialog
      [choice]="choice()"
      [hasTags]="hasTags()"
      (applied)="apply($event)"
      (resetClicked)="reset()"
      (closed)="closed.emit()"
    >
      @if (!screen.isDesktopView) {
        <vx-datepicker
          #range
          id="rangeDateElement"
          range
          months="1"
          [label]="dateLabel()"
          [value]="dates()"
          (userChange)="dates.set($event)"
        />
      }
    </app-filter-dialog>
  `,
  styles: `
    vx-datepicker {
      display: block;
      margin-bottom: 1rem;
    }
  `,
})
export class RequestFilterDialogComponent {
  protected readonly screen = inject(ScreenMode);

  /** The filters that are in force. */
  readonly choice = input.required<RequestFilterChoice>();
  readonly dateLabel = input.required<string>();
  readonly hasTags = input(false);
  readonly applied = output<RequestFilterChoice>();
  readonly closed = output<void>();

  protected readonly dates = linkedSignal(() => this.choice().dates);
  private readonly range = viewChild<ElementRef<HTMLElementTagNameMap['vx-datepicker']>>('range');

  protected apply({ procedures, tags }: FilterChoice): void {
    const range = this.range()?.nativeElement;
    if (range?.isUnfinished) range.focus();
    else this.applied.emit({ dates: this.dates(), procedures, tags });
  }

  protected reset(): void {
    this.dates.set('');
    this.range()?.nativeElement.clear();
  }
}
