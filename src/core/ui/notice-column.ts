import { NgTemplateOutlet } from '@angular/common';
import { afterRenderEffect, Component, DestroyRef, DOCUMENT, ElementRef, inject } from '@angular/core';
import { kitElements } from '../../kit/angular';
import { type Notice, type NoticeCard, VxuiNotificationService } from '../state/frame/vxui-notification-service';
import { endNoticesWithTheirAttempt } from './notice-ends';

/**
 * All notices, above the page and its dialogs, so that nothing moves as they come and go. They float in the middle of the
 * upper edge, because commands stand at the sides of a page and at its foot. The header has room for them there, except
 * on phones, where it would lose the way back.
 */
@Component({
  selector: 'app-notice-column',
  imports: [NgTemplateOutlet, kitElements],
  template: `
    <vx-notifications position="top-right" (focusin)="hold($event)">
      @for (notice of notices.column(); track notice) {
        @if (isCard(notice)) {
          <ng-container [ngTemplateOutlet]="notice.card" />
        } @else {
          <vx-notification-item
            compact
            [icon]="notice.icon"
            [duration]="notice.duration"
            [label]="notice.label"
            [type]="notice.type"
            [visible]="notice.visible"
            (close)="notices.clearNotificationItem(notice)"
          >
            @for (message of notice.messages; track $index) {
              <vx-text>{{ message }}</vx-text>
            }
            <ng-container [ngTemplateOutlet]="notice.slot ?? null" />
            @if (notice.action; as action) {
              <vx-button slot="footer" color="secondary" [label]="action.label" (click)="action.run()" />
            }
          </vx-notification-item>
        }
      }
    </vx-notifications>
  `,
  styles: `
    vx-notifications {
      --top: calc(0.5rem + env(safe-area-inset-top));
      z-index: 2000;
      inset: var(--top) 0 auto;
      width: min(27.5rem, 100%);
      max-height: calc(50% - var(--top));
      margin-inline: auto;
      padding: 0.125rem 1rem 1rem;
    }
    @media (width < 40rem) {
      vx-notifications {
        --top: calc(4rem + env(safe-area-inset-top));
      }
    }
  `,
})
export class NoticeColumnComponent {
  private readonly document = inject(DOCUMENT);
  protected readonly notices = inject(VxuiNotificationService);
  /** What had the focus before a notice was pressed. It gets the focus back when the notice goes. */
  private former: HTMLElement | null = null;

  constructor() {
    const element = inject<ElementRef<Element>>(ElementRef).nativeElement;
    endNoticesWithTheirAttempt(element);
    afterRenderEffect(() => {
      this.notices.column();
      const { activeElement, body } = this.document;
      if (element.contains(activeElement)) return;
      if (activeElement === body) this.former?.focus({ preventScroll: true });
      this.former = null;
    });
    this.notices.hasColumn.set(true);
    inject(DestroyRef).onDestroy(() => this.notices.hasColumn.set(false));
  }

  protected hold({ relatedTarget, currentTarget }: FocusEvent): void {
    if (!(currentTarget as Element).contains(relatedTarget as Node | null)) this.former = relatedTarget as HTMLElement;
  }

  protected isCard(notice: Notice): notice is NoticeCard {
    return 'card' in notice;
  }
}
