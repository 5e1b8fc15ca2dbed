import { Directive, type OnDestroy, type OnInit, TemplateRef, ViewContainerRef, inject, input } from '@angular/core';
import { type NoticeCard, VxuiNotificationService } from '../../state/frame/vxui-notification-service';

/**
 * Shows a card in the application's column of notices while the page contains it: `<vx-notification-item *appNotice
 * visible … />`. A card that tells how an attempt went says so, to be closed with it: `*appNotice="'error'; close: close"`.
 */
@Directive({ selector: '[appNotice]' })
export class NoticeDirective implements OnInit, OnDestroy {
  readonly appNotice = input<NoticeCard['type'] | ''>();
  readonly appNoticeClose = input<() => void>();
  readonly appNoticeGiveWay = input<() => void>();
  readonly appNoticeSubject = input<string>();
  private readonly notices = inject(VxuiNotificationService);
  private readonly part = inject<TemplateRef<unknown>>(TemplateRef);
  private readonly place = inject(ViewContainerRef);
  private card: NoticeCard | undefined;

  ngOnInit(): void {
    if (this.notices.hasColumn()) {
      this.card = {
        card: this.part,
        type: this.appNotice() || undefined,
        close: this.appNoticeClose(),
        giveWay: this.appNoticeGiveWay(),
        subject: this.appNoticeSubject(),
      };
      this.notices.add(this.card);
    } else {
      this.place.createEmbeddedView(this.part);
    }
  }

  ngOnDestroy(): void {
    if (this.card) this.notices.clearNotificationItem(this.card);
  }
}
