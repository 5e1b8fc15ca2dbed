import { inject, Injectable, type Signal, signal, type WritableSignal } from '@angular/core';
import { finalize, map, tap } from 'rxjs';
import type { OvelPreorderForm } from '../../core/records/pre-orders';
import { EditSession, type RecordEditor } from '../../core/state/editing/edit-session';
import { RecordDraft } from '../../core/state/editing/record-draft';
import { VxuiNotificationService } from '../../core/state/frame/vxui-notification-service';
import { OvelService } from '../ovel-service';
import { formFaults, type PreorderFormEdit, toForm, toFormEdit } from './preorder-form-rules';
import { updateFailed } from '../preorder-session';

function formEditor(isSaving: WritableSignal<boolean>): RecordEditor<OvelPreorderForm, PreorderFormEdit> {
  const ovel = inject(OvelService);
  const notices = inject(VxuiNotificationService);
  return {
    id: ({ id }) => id,
    read: ({ id }) => ovel.getOvelPreOrderList().pipe(map(({ data }) => data.find((form) => form.id === id))),
    toForm: toFormEdit,
    toWire: toForm,
    faults: formFaults,
    save: (wanted, loaded) => {
      isSaving.set(true);
      return ovel.updateOvelOrderFormDetails(loaded.id, new RecordDraft(loaded, wanted).changes()).pipe(
        map(() => wanted),
        finalize(() => isSaving.set(false)),
        tap({
          next: () => notices.showSuccessNotification('Preorder form successfully updated.'),
          error: () => notices.showErrorNotification(updateFailed),
        }),
      );
    },
  };
}

/** The form of pre-orders that is chosen on the page. It is edited as long as it is open. */
@Injectable()
export class PreorderFormSession extends EditSession<OvelPreorderForm, PreorderFormEdit> {
  /** Busy can also mean that the map looks up a place. */
  readonly isSaving: Signal<boolean>;

  constructor() {
    const isSaving = signal(false);
    super(formEditor(isSaving));
    this.isSaving = isSaving;
  }
}
