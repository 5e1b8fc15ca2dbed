import { Component, computed, inject, input, output, signal } from '@angular/core';
import type { OrderForm } from '../../core/records/order-forms';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { StoredState } from '../../core/stored/stored-state';
import { FeatureFlagDirective } from '../../core/ui/directives/feature-flag-directive';
import { ListEndDirective } from '../../core/ui/directives/list-end-directive';
import { RestrictionsComponent } from '../../core/ui/restrictions';
import { kitElements } from '../../kit/angular';
import { OrderFormNamesComponent } from '../../order-forms/order-form-names';
import type { OrderFormChoice } from './order-form-choice';

/** The order forms by name, with search, sorting and a filter by procedure. */
@Component({
  selector: 'app-order-form-list',
  imports: [FeatureFlagDirective, ListEndDirective, OrderFormNamesComponent, RestrictionsComponent, kitElements],
  templateUrl: './order-form-list.html',
  styleUrl: './order-form-list.css',
})
export class OrderFormListComponent {
  readonly choice = input.required<OrderFormChoice>();
  readonly openId = input<string>();
  readonly picked = output<OrderForm>();
  /** Whether remote scanning can be booked here, and whether its form is the open one. */
  readonly hasRemoteForm = input(false);
  readonly isRemoteFormOpen = input(false);
  readonly remoteFormClicked = output<void>();

  protected readonly idOf = (_form: OrderForm, index: number) => `FormMenuItem-${index}`;
  protected readonly screen = inject(ScreenMode);
  private readonly stored = inject(StoredState);
  protected readonly vendor = computed(() => this.stored.user()?.vendorName || 'your organization');
  protected readonly count = computed(() => this.choice().filteredProc().length || undefined);
  protected readonly restrictions = computed(() => {
    const { filteredProc, filteredNames } = this.choice();
    return [{ name: 'Procedures', text: filteredNames().join(', '), lift: () => filteredProc.set([]) }];
  });
  protected readonly isFilterOpen = signal(false);
  /** What is ticked in the dialog and not yet applied. */
  protected readonly selectedFilter = signal<readonly string[]>([]);

  protected pick(form: OrderForm): void {
    if (this.screen.isMobileView) this.choice().stay();
    this.picked.emit(form);
  }

  protected filter(): void {
    this.selectedFilter.set(this.choice().filteredProc());
    this.isFilterOpen.set(true);
  }

  protected selectedProcedure(id: string, isTicked: boolean): void {
    this.selectedFilter.update((ids) => (isTicked ? [...ids, id] : ids.filter((other) => other !== id)));
  }

  protected submitFilter(): void {
    this.isFilterOpen.set(false);
    this.choice().filteredProc.set(this.selectedFilter());
  }
}
