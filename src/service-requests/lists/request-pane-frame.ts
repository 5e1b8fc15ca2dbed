import { afterRenderEffect, Component, computed, ElementRef, inject, input, viewChild } from '@angular/core';
import { requestName } from '../../core/records/request-name';
import { ScreenMode } from '../../core/state/frame/screen-mode';
import { beginAtTop } from '../../core/ui/begin-at-top';
import { SavesDirective } from '../../core/ui/directives/saves-directive';
import { keepEditFocus } from '../../core/ui/keep-edit-focus';
import { NotificationElementComponent } from '../../core/ui/notification-element';
import { PageBarDirective } from '../../core/ui/page-bar';
import { RecordFootComponent } from '../../core/ui/record-foot';
import { focusRow, takeTurns } from '../../core/ui/take-turns';
import { kitElements } from '../../kit/angular';
import { RequestSession } from '../details/request-session';
import type { RequestListStore } from './request-list-store';

/**
 * The working area below the filters: the rows, in the slot "rows", beside the details of one request, in the slot
 * "details", or on narrow screens one of the two.
 */
@Component({
  selector: 'app-request-pane-frame',
  imports: [PageBarDirective, RecordFootComponent, SavesDirective, kitElements, NotificationElementComponent],
  templateUrl: './request-pane-frame.html',
  styleUrl: './request-pane-frame.css',
})
export class RequestPaneFrameComponent {
  protected readonly screen = inject(ScreenMode);
  protected readonly session = inject(RequestSession);
  protected readonly requestName = requestName;

  readonly list = input.required<RequestListStore>();
  readonly heading = input.required<string>();
  /** The title of the page, in the bar of a narrow window. */
  readonly barTitle = input.required<string>();
  readonly saveLabel = input.required<string>();
  readonly saveId = input.required<string>();
  readonly noticeId = input.required<string>();

  private readonly body = viewChild.required<ElementRef<HTMLElement>>('body');
  private readonly editIcon = viewChild<string, ElementRef<HTMLElement>>('editIcon', { read: ElementRef });

  constructor() {
    const shownId = computed(() => this.session.loaded()?.id);
    // Scroll back to the top when another request shows.
    afterRenderEffect(() => {
      shownId();
      this.body().nativeElement.scrollTop = 0;
    });
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    beginAtTop(
      () => this.list().state(),
      () => host.querySelector('.rows vx-table-row:not([slot])'),
    );
    keepEditFocus(this.session.isEditing, this.body, this.editIcon);
    takeTurns(
      computed(() => !this.list().isShown()),
      () => this.enter(),
      () => focusRow(host, this.session.loaded()?.id),
    );
  }

  /** Moves the focus to the details. */
  enter(): void {
    this.body().nativeElement.focus();
  }
}
