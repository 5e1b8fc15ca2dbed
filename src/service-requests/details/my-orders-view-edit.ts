import { Component } from '@angular/core';
import { NotificationElementComponent } from '../../core/ui/notification-element';
import { ReadFieldComponent } from '../../core/ui/read-field';
import { kitElements } from '../../kit/angular';
import { ProcedureListComponent } from '../../procedures/procedure-list';
import { CommonOrderDetailsComponent } from './common-order-details';
import { RequestViewEdit } from './request-view-edit';

/** One order of a requester. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- known by this name
  selector: 'my-orders-view-edit',
  imports: [
    CommonOrderDetailsComponent,
    NotificationElementComponent,
    ProcedureListComponent,
    ReadFieldComponent,
    kitElements,
  ],
  templateUrl: './my-orders-view-edit.html',
  styleUrl: './request-view-edit.css',
})
export class MyOrdersViewEditComponent extends RequestViewEdit {}
