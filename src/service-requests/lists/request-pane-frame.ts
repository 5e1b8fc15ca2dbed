import { afterRenderEffect, Component, computed, type ElementRef, input, viewChild } from '@angular/core';
import { NotificationElementComponent } from '../../core/ui/notification-element';
import { UnsavedAlertModalComponent } from '../../core/ui/dialogs/unsaved-alert-modal';
import { UiKitModule } from '../../kit/angular';
import type { RequestPane } from './request-pane';

/** Lays out a pane: the rows in the slot "rows", the details of one request in the slot "details". */
@Component({
  selector: 'app-request-pane-frame',
  imports: [UiKitModule, NotificationElementComponent, UnsavedAlertModalComponent],
  templateUrl: './request-pane-frame.html',
  styleUrl: './request-pane-frame.css',
})
export class RequestPaneFrameComponent {
  readonly pane = input.required<RequestPane>();
  private readonly body = viewChild.required<ElementRef<HTMLElement>>('body');

  constructor() {
    const selectedId = computed(() => this.pane().selectedRequest()?.id);
    // Another request is read from its beginning.
    afterRenderEffect(() => {
      selectedId();
      this.body().nativeElement.scrollTop = 0;
    });
  }
}
