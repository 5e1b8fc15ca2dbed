import { Component, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { catchError, map, of, startWith, Subject, switchMap } from 'rxjs';
import type { OrderForm } from '../../core/records/order-forms';
import { StoredState } from '../../core/stored/stored-state';
import { kitElements } from '../../kit/angular';
import { OrderFormService } from '../../core/clients/order-form-service';

/** The link to the order forms that a requester may use, and the dialog that lists them. */
@Component({
  selector: 'app-requester-order-forms',
  imports: [kitElements],
  templateUrl: './requester-order-forms.html',
  styleUrls: ['../../core/ui/link.css', './requester-order-forms.css'],
})
export class RequesterOrderFormsComponent {
  private readonly orderForms = inject(OrderFormService);
  private readonly stored = inject(StoredState);
  private readonly router = inject(Router);

  readonly requesterId = input.required<string>();

  protected readonly isOrderFormListModalVisible = signal(false);
  protected readonly requesterOrderForms = signal<readonly OrderForm[] | 'loading' | 'failed'>('loading');
  private readonly openings = new Subject<void>();

  constructor() {
    this.openings
      .pipe(
        switchMap(() =>
          this.orderForms.getRequesterOrderForms(this.requesterId()).pipe(
            map(({ data }) => data),
            catchError(() => of('failed' as const)),
            startWith('loading' as const),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((forms) => this.requesterOrderForms.set(forms));
  }

  protected showOrderFormListModal(): void {
    this.isOrderFormListModalVisible.set(true);
    this.openings.next();
  }

  protected closeOrderFormListModal(): void {
    this.isOrderFormListModalVisible.set(false);
  }

  /** Opens the order form on the page where administrators manage order forms. */
  protected routeToOrderForm({ id, name }: OrderForm): void {
    const role = this.stored.user()?.role ?? '';
    const area = ['SupportAdmin', 'Administrator'].find((name) => role.includes(name));
    if (area)
      void this.router.navigateByUrl(`user/${area.toLowerCase()}/manageprocess/orderforms`, { info: { id, name } });
  }
}
