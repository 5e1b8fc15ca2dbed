import { inject, Injectable, signal, type WritableSignal } from '@angular/core';
import { map, Subject, tap } from 'rxjs';
import { findRecord } from '../core/clients/find-record';
import type { OvelPreorderRequest } from '../core/records/pre-orders';
import { EditSession, type RecordEditor } from '../core/state/editing/edit-session';
import { RecordDraft } from '../core/state/editing/record-draft';
import { StoredState } from '../core/state/stored/stored-state';
import { VxuiNotificationService } from '../core/state/frame/vxui-notification-service';
import { OvelService } from './ovel-service';
import { asStored, type PreorderEdit, preorderFaults, toEdit, toRecord } from './preorder-rules';

/** What was saved last. Each is a record of its own, so that the same words show again. */
interface SavedNotice {
  message: string;
}

/** The choice is whether the customer is told. */
function preorderEditor(
  notice: WritableSignal<SavedNotice | undefined>,
): RecordEditor<OvelPreorderRequest, PreorderEdit, boolean> {
  const ovel = inject(OvelService);
  const notices = inject(VxuiNotificationService);
  const user = inject(StoredState).user;
  return {
    id: ({ id }) => id,
    read: ({ id }) =>
      findRecord(id, (continuationToken) =>
        ovel
          .getAllOvelRequestsWithCount({ pageLimit: 200, continuationToken, statusList: [], proceduresList: [] }, false)
          .pipe(map(({ data, token }) => ({ data: data.preOrderRequestList, token }))),
      ),
    rules: { told: ['status'] },
    toForm: toEdit,
    toWire: toRecord,
    faults: (form, loaded) => preorderFaults(form, loaded),
    save: (wanted, loaded, isUserToBeNotified) => {
      const patch = new RecordDraft(loaded, wanted).changes();
      const { firstName, lastName } = user() ?? {};
      const name = [firstName, lastName].filter(Boolean).join(' ');
      return ovel.updateOvelOrderRequest(loaded.id, loaded.clientId, isUserToBeNotified, patch).pipe(
        map(() => asStored(wanted, loaded, name, isUserToBeNotified)),
        tap({
          next: () => notice.set({ message: 'Preorder successfully updated.' }),
          error: () => notices.showErrorNotification(updateFailed),
        }),
      );
    },
  };
}

export const updateFailed = 'Preorder form update request failed.';

/** The pre-order that is chosen on the page, while it is read and edited. */
@Injectable()
export class PreorderSession extends EditSession<OvelPreorderRequest, PreorderEdit, boolean> {
  readonly notice: WritableSignal<SavedNotice | undefined>;
  /** The pre-order with the notes that were just saved. */
  readonly noted$ = new Subject<OvelPreorderRequest>();
  /** Notes have been written that are not saved yet. */
  readonly hasNewNotes = signal(false);

  /** The dialog of the notes is open. */
  readonly isWritingNotes = signal(false);

  constructor() {
    const notice = signal<SavedNotice | undefined>(undefined);
    super(preorderEditor(notice));
    this.notice = notice;
  }
}
