import { Component, computed, DestroyRef, ElementRef, inject, signal, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { environment } from '../../core/environment';
import type { OrderForm } from '../../core/records/order-forms';
import { UserStatus } from '../../core/records/users';
import { nextTurn } from '../../core/ui/directives/next-turn';
import { sharedComponents } from '../../core/ui/shared-components';
import { PageBarDirective } from '../../core/ui/page-bar';
import { kitElements } from '../../kit/angular';
import { CreateRemoteOrderFormComponent } from '../../quoral/create-remote-order-form';
import { CreateOrderFormComponent } from './create-order-form';
import { OrderFormChoice } from './order-form-choice';
import { OrderFormListComponent } from './order-form-list';

/** What stands in the card: an order form, the form of remote scanning, or neither. */
interface Pick {
  readonly orderForm?: OrderForm;
  readonly isRemote?: true;
  /** What the user has pressed for it, and where the keyboard goes back to. */
  readonly opener?: Element | null;
}

/** Where a requester, or an administrator for one, picks an order form and creates a service request from it. */
@Component({
  selector: 'app-createorder',
  imports: [
    CreateOrderFormComponent,
    CreateRemoteOrderFormComponent,
    OrderFormListComponent,
    PageBarDirective,
    sharedComponents,
    kitElements,
  ],
  templateUrl: './create-order.html',
  styleUrl: './create-order.css',
})
export class CreateOrderComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly createForm = viewChild(CreateOrderFormComponent);
  private readonly remoteForm = viewChild(CreateRemoteOrderFormComponent);
  private readonly formElement = viewChild.required<unknown, ElementRef<HTMLElement>>('form', { read: ElementRef });
  private readonly card = viewChild.required<unknown, ElementRef<HTMLElement>>('card', { read: ElementRef });

  protected readonly isAdmin = inject(ActivatedRoute).snapshot.data['isAdmin'] === true;
  protected readonly hasRemoteForm = environment.remoteFeature && !this.isAdmin;
  protected readonly choice = new OrderFormChoice(this.isAdmin);

  /** Each pick makes a new form, also one of the same order form. */
  protected readonly open = signal<Pick>({});
  protected readonly associatedUser = computed(() =>
    (this.open().orderForm?.associatedUser ?? [])
      .filter(({ invitedStatus }) => invitedStatus === UserStatus.Active)
      .map(({ id }) => id),
  );
  /** What was picked while the open form has changes: the user is asked first. */
  protected readonly waiting = signal<Pick | undefined>(undefined);
  /** What the open form has sent is under way. */
  protected readonly isSending = computed(() => Boolean((this.createForm() ?? this.remoteForm())?.loaderFlag()));

  /** True while leaving the page would lose changes. */
  canDeactivate(): boolean {
    const form = this.createForm();
    return Boolean((form?.isFormLoaded() && form.isFormTouched()) || this.remoteForm()?.isFormEdited());
  }

  protected pick(form: Pick): void {
    const pick = { ...form, opener: document.activeElement };
    if (this.canDeactivate()) this.waiting.set(pick);
    else this.show(pick);
  }

  protected cancel(): void {
    const { opener } = this.open();
    this.open.set({});
    nextTurn(this.destroyRef, () => (opener as HTMLElement | null | undefined)?.focus());
  }

  protected answer(isLeaving: boolean): void {
    const pick = this.waiting();
    this.waiting.set(undefined);
    if (isLeaving && pick) this.show(pick);
  }

  private show(pick: Pick): void {
    this.open.set(pick);
    nextTurn(this.destroyRef, () => {
      // The keyboard would have to pass all other order forms on its way to this one.
      this.formElement().nativeElement.focus({ preventScroll: true });
      // On phones the form stands below the list, or at its beginning.
      this.card().nativeElement.scrollIntoView({ behavior: 'smooth' });
    });
  }
}
