import {
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { filter, skip } from 'rxjs';
import { UserService } from '../../core/clients/user-service';
import { ProcedureEditMode } from '../../core/records/procedures';
import { UserRole } from '../../core/records/users';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { SharedSignals } from '../../core/state/frame/shared-signals';
import { StoredState } from '../../core/state/stored/stored-state';
import { LostEditsQuestionComponent } from '../../core/ui/dialogs/lost-edits-question';
import { SavesDirective } from '../../core/ui/directives/saves-directive';
import { keepEditFocus } from '../../core/ui/keep-edit-focus';
import { NotificationElementComponent } from '../../core/ui/notification-element';
import { UiKitModule } from '../../kit/angular';
import { ProcedureListComponent } from '../../procedures/procedure-list';
import { TagsComponent } from '../../tags/tags';
import { CredentialComponent } from '../credentials/credentials';
import { addressFields, facilityField, personFields, webFields } from './user-details-fields';
import { noProcedure, UserDetailsSession } from './user-details-session';
import { TextFieldsComponent } from '../text-fields';
import type { UserForm } from '../user-texts';

type Part = 'procedures' | 'tags' | 'credentials';

/**
 * One user as administrators see it: read, edited, being saved, or with a question over the edits. The session of the page
 * holds all that. Its steps are taken by the panel's own buttons and, in a narrow window, by those of the header.
 */
@Component({
  selector: 'app-edit-view-user-details',
  imports: [
    UiKitModule,
    CredentialComponent,
    LostEditsQuestionComponent,
    NotificationElementComponent,
    ProcedureListComponent,
    SavesDirective,
    TagsComponent,
    TextFieldsComponent,
  ],
  templateUrl: './edit-view-user-details.html',
  styleUrl: './edit-view-user-details.css',
})
export class EditViewUserDetailsComponent {
  private readonly users = inject(UserService);
  private readonly router = inject(Router);
  private readonly stored = inject(StoredState);
  protected readonly screen = inject(ScreenMode);
  private readonly signals = inject(SharedSignals);
  protected readonly session = inject(UserDetailsSession);

  /** Whose list the panel belongs to. */
  readonly userRole = input<UserRole>();
  readonly parentComponent = input<'administrator' | 'healthspecialist' | 'requester'>();
  /** The user is done with: a narrow window returns to the list. */
  // eslint-disable-next-line @angular-eslint/no-output-native -- the lists know it by this name; no element inside sends it
  readonly cancel = output<boolean>();

  protected readonly facility = [facilityField];
  protected readonly person = personFields;
  protected readonly address = addressFields;
  protected readonly web = webFields;

  protected readonly user = this.session.form;
  protected readonly isSpecialist = computed(() => this.user()?.role === UserRole.HealthSpecialist);
  protected readonly procedures = this.part('procedures');
  protected readonly credentials = this.part('credentials');
  /** The picker takes chips out of the very list that it was given. */
  protected readonly tags = computed(() => [...(this.user()?.tags ?? [])]);
  protected readonly procedureConfig = computed(() => ({
    isEdit: ProcedureEditMode.DISABLE,
    label: 'Linked Procedure',
    accordion: true,
    showLinkProcedure: this.session.isEditing(),
  }));
  protected readonly nobody = computed(() => {
    const role = this.userRole();
    const noun =
      role === UserRole.HealthSpecialist ? 'health specialist' : role === UserRole.Requester ? 'requester' : 'user';
    return `No ${noun} selected. Select a ${noun} from the table to see detailed information.`;
  });

  private readonly body = viewChild<string, ElementRef<HTMLElement>>('body', { read: ElementRef });
  private readonly editIcon = viewChild<string, ElementRef<HTMLElement>>('editIcon', { read: ElementRef });

  constructor() {
    keepEditFocus(this.session.isEditing, this.body, this.editIcon);
    const id = computed(() => this.user()?.id);
    effect(() => {
      id();
      const body = this.body()?.nativeElement;
      if (body) body.scrollTop = 0;
    });
    this.followHeader();
  }

  /** Shows the user from the beginning, and takes the keyboard there. */
  focus(): void {
    const body = this.body()?.nativeElement;
    body?.focus({ preventScroll: true });
    body?.parentElement?.scrollIntoView();
  }

  protected change<K extends Part>(part: K, list: UserForm[K]): void {
    this.session.edit((user) => void (user[part] = list));
  }

  protected onSubmit(): void {
    if (this.session.save()) return;
    const faults = this.session.marks();
    const texts = [...faults.keys()].some((key) => key !== noProcedure) ? ['One or more validation failed'] : [];
    if (!this.user()?.contactNumber) texts.push('Telephone no is invalid');
    const missing = faults.get(noProcedure);
    if (missing) texts.push(missing);
    this.session.notice.setNotificationParam('Error', texts.join(', '), 'error', true);
  }

  /** Ends the edit, after a question when something would be lost. */
  protected cancelForm(then?: () => void): void {
    const isEditing = this.session.isEditing();
    this.session.ask(() => {
      this.session.giveUp();
      if (isEditing) this.session.reload();
      then?.();
    });
  }

  protected successOkButtonClicked(): void {
    this.signals.editSuccessFlag$.next(true);
    this.cancel.emit(false);
  }

  protected routeToOrderForm({ id, name }: { id: string; name: string }): void {
    const area = this.stored.user()?.role.includes(UserRole.SupportAdmin) ? 'supportadmin' : 'administrator';
    // Asked here, so that the choice of the form does not outlive a "Cancel".
    this.session.ask(() => {
      this.users.selectedOrderFrom = id;
      this.users.selectedOrderFormName = name;
      void this.router.navigateByUrl(`/user/${area}/manageprocess/orderforms`);
    });
  }

  private part<K extends Part>(name: K) {
    // A typed letter makes a new copy of the user, and is no reason to draw these lists anew.
    return computed(() => this.user()?.[name] ?? [], {
      equal: (one, other) => JSON.stringify(one) === JSON.stringify(other),
    });
  }

  /** The header's commands are streams that begin with their last value, which was meant for somebody else. */
  private followHeader(): void {
    const { showEditFlag$, showSaveFlag$ } = this.signals;
    const commands = (stream: typeof showEditFlag$) => stream.pipe(skip(1), takeUntilDestroyed());

    commands(showEditFlag$).subscribe((isOn) => {
      if (isOn) this.session.begin();
      else if (this.session.isEditing()) this.cancelForm();
    });
    commands(showSaveFlag$)
      .pipe(filter(Boolean))
      .subscribe(() => {
        this.onSubmit();
        if (!this.session.isBusy()) showSaveFlag$.next(false);
      });
    commands(this.signals.showCancelFlag$)
      .pipe(filter(Boolean))
      .subscribe(() => this.cancelForm(() => this.cancel.emit(false)));

    const settle = (isEditing: boolean): void => {
      if (showEditFlag$.value !== isEditing) showEditFlag$.next(isEditing);
      if (showSaveFlag$.value) showSaveFlag$.next(false);
    };
    effect(() => {
      const isEditing = this.session.isEditing();
      if (!this.session.isBusy()) untracked(() => settle(isEditing));
    });
    inject(DestroyRef).onDestroy(() => {
      settle(false);
      this.session.clearNotice();
    });
  }
}
