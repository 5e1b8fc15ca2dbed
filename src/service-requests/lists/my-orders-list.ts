import { Component, viewChild } from '@angular/core';
import { type Observable, of } from 'rxjs';
import { MyOrdersViewEditComponent } from '../details/my-orders-view-edit';
import { MyOrdersListViewComponent } from './my-orders-list-view';
import { RequestPane } from './request-pane';
import { RequestPaneFrameComponent } from './request-pane-frame';

/** The requester's rows beside the details of one order. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- known by this name
  selector: 'my-orders-list',
  imports: [MyOrdersListViewComponent, MyOrdersViewEditComponent, RequestPaneFrameComponent],
  template: `
    <app-request-pane-frame [pane]="this">
      <my-orders-list-view
        rows
        [serviceRequestList]="serviceRequestList()"
        [selectedId]="selectedRequest()?.id"
        [hasChanges]="canDeactivate()"
        (selectedRequest)="onSelectedRequest($event)"
        (isDeletedEvent)="isDeletedEvent.emit($event)"
        (isCancelledEvent)="onCancelled($event)"
      />
      @if (showDetails()) {
        <my-orders-view-edit
          details
          [selectedRequest]="selectedRequest()"
          [isRequesterDetailsEditable]="isEditModeOn()"
        />
      }
    </app-request-pane-frame>
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }
  `,
})
export class MyOrdersListComponent extends RequestPane {
  readonly title = 'Order details';
  readonly saveLabel = 'Save';
  readonly saveId = 'saveForm';
  readonly noticeId = 'update-notification';
  protected readonly details = viewChild(MyOrdersViewEditComponent);

  protected afterSave(): Observable<unknown> {
    return of(null);
  }
}
