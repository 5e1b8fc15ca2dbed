import { Component, computed, DestroyRef, ElementRef, inject, signal, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { OrderForm } from '../../core/records/order-forms';
import { UserStatus } from '../../core/records/users';
import { ScreenMode } from '../../core/state/screen-mode';
import { nextTurn } from '../../core/ui/directives/next-turn';
import { SharedComponentsModule } from '../../core/ui/shared-components';
import { UiKitModule } from '../../kit/angular';
import { CreateOrderFormComponent } from './create-order-form';
import { OrderFormChoice } from './order-form-choice';
import { OrderFormListComponent } from './order-form-list';

/** Where a requester, or an administrator for one, picks an order form and creates a service request from it. */
@Component({
  selector: 'app-createorder',
  imports: [CreateOrderFormComponent, OrderFormListComponent, SharedComponentsModule, UiKitModule],
  templateUrl: './create-order.html',
  styleUrl: './create-order.css',
})
export class CreateOrderComponent {
  private readonly screen = inject(ScreenMode);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly createForm = viewChild(CreateOrderFormComponent);
  private readonly formElement = viewChild.required<unknown, ElementRef<HTMLElement>>(CreateOrderFormComponent, {
    read: ElementRef,
  });
  private readonly card = viewChild.required<unknown, ElementRef<HTMLElement>>('card', { read: ElementRef });

  protected readonly isAdmin = inject(ActivatedRoute).snapshot.data['isAdmin'] === true;
  protected readonly choice = new OrderFormChoice(this.isAdmin);

  /** Each pick makes a new create form, also one of the same order form. */
  protected readonly open = signal<{ readonly orderForm?: OrderForm }>({});
  protected readonly associatedUser = computed(() =>
    (this.open().orderForm?.associatedUser ?? [])
      .filter(({ invitedStatus }) => invitedStatus === UserStatus.Active)
      .map(({ id }) => id),
  );
  /** What was picked while the open form has changes: the user is asked first. */
  protected readonly tempOrderForm = signal<OrderForm | undefined>(undefined);

  /** True while leaving the page would lose changes. */
  canDeactivate(): boolean {
    const form = this.createForm();
    return Boolean(form?.isFormLoaded() && form.isFormTouched());
  }

  protected checkOrderFormState(orderForm: OrderForm): void {
    if (this.canDeactivate()) this.tempOrderForm.set(orderForm);
    else this.selectOrderForm(orderForm);
  }

  protected selectOrderForm(orderForm: OrderForm | undefined): void {
    this.tempOrderForm.set(undefined);
    this.open.set({ orderForm });
    if (!orderForm) return;
    nextTurn(this.destroyRef, () => {
      // The keyboard would have to pass all other order forms on its way to this one.
      this.formElement().nativeElement.focus({ preventScroll: true });
      // On phones the form stands below the list.
      if (this.screen.isMobileView) this.card().nativeElement.scrollIntoView({ behavior: 'smooth' });
    });
  }
}
