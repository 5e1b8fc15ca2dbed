import { afterRenderEffect, Component, computed, ElementRef, input, untracked, viewChild } from '@angular/core';
import { NotificationElementComponent } from '../../core/ui/notification-element';
import { LostEditsQuestionComponent } from '../../core/ui/dialogs/lost-edits-question';
import { UiKitModule } from '../../kit/angular';
import type { RequestPane } from './request-pane';

/** Lays out a pane: the rows in the slot "rows", the details of one request in the slot "details". */
@Component({
  selector: 'app-request-pane-frame',
  imports: [UiKitModule, NotificationElementComponent, LostEditsQuestionComponent],
  templateUrl: './request-pane-frame.html',
  styleUrl: './request-pane-frame.css',
})
export class RequestPaneFrameComponent {
  readonly pane = input.required<RequestPane>();
  private readonly body = viewChild.required<ElementRef<HTMLElement>>('body');
  private readonly editIcon = viewChild<string, ElementRef<HTMLElement>>('editIcon', { read: ElementRef });
  private wasEditing = false;

  constructor() {
    const selectedId = computed(() => this.pane().selectedRequest()?.id);
    // Another request is read from its beginning.
    afterRenderEffect(() => {
      selectedId();
      this.body().nativeElement.scrollTop = 0;
    });
    afterRenderEffect(() => {
      const isEditing = this.pane().isEditModeOn();
      if (isEditing !== this.wasEditing) untracked(() => this.keepFocus(isEditing));
      this.wasEditing = isEditing;
    });
  }

  /** What the user has pressed to begin or end the edit is gone, and the keyboard's place with it. */
  private keepFocus(isEditing: boolean): void {
    if (document.activeElement !== document.body) return;
    (isEditing ? this.body() : this.editIcon())?.nativeElement.focus({ preventScroll: true });
  }
}
