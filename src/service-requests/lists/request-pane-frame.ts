import { afterRenderEffect, Component, computed, ElementRef, inject, input, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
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
  /** Names the pane and its button, too: the keyboard may come from the row of another request. */
  protected readonly name = computed(() => {
    const request = this.session.loaded();
    return request ? requestName(request) : '';
  });

  readonly list = input.required<RequestListStore>();
  readonly heading = input.required<string>();
  /** The title of the page, in the bar of a narrow window. */
  readonly barTitle = input.required<string>();
  readonly saveLabel = input.required<string>();
  readonly saveId = input.required<string>();
  readonly noticeId = input.required<string>();

  private readonly body = viewChild.required<ElementRef<HTMLElement>>('body');
  private readonly editIcon = viewChild<string, ElementRef<HTMLElement>>('editIcon', { read: ElementRef });

  /** Where the track stood when the user last scrolled, if it was in sight. */
  private trackInSight: number | undefined;

  constructor() {
    const shownId = computed(() => this.session.loaded()?.id);
    // Another request begins at its top, but whoever follows several specialists keeps the track in sight.
    afterRenderEffect(() => {
      shownId();
      const body = this.body().nativeElement;
      const before = this.trackInSight;
      // The fields above it have their height in the next frame.
      requestAnimationFrame(() => {
        const now = this.trackOffset();
        body.scrollTop = before === undefined || now === undefined ? 0 : body.scrollTop + now - before;
      });
    });
    // "Assign" stands at the top, and a new date often was what it needed.
    this.session.saved$.pipe(takeUntilDestroyed()).subscribe(() => (this.body().nativeElement.scrollTop = 0));
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    beginAtTop(
      () => this.list().page.state(),
      () => host.querySelector('.rows vx-table-row:not([slot])'),
    );
    keepEditFocus(this.session.isEditing, this.body, this.editIcon);
    takeTurns(
      computed(() => !this.list().isShown()),
      () => this.enter(),
      () => focusRow(host, this.session.loaded()?.id),
    );
  }

  /** Called as the user scrolls the details. */
  protected noteTrack(): void {
    const offset = this.trackOffset() ?? Infinity;
    this.trackInSight = offset < this.body().nativeElement.clientHeight ? offset : undefined;
  }

  /** How far the track of the specialist stands below the upper edge of the details. */
  private trackOffset(): number | undefined {
    const body = this.body().nativeElement;
    const track = body.querySelector('app-track-assignment-status-view');
    return track ? track.getBoundingClientRect().top - body.getBoundingClientRect().top : undefined;
  }

  /** Moves the focus to the details. */
  enter(): void {
    this.body().nativeElement.focus();
  }
}
