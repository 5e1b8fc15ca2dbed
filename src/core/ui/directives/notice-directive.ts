import { Directive, type OnDestroy, type OnInit, TemplateRef, ViewContainerRef, inject, input } from '@angular/core';
import { type NoticeCard, VxuiNotificationService } from '../../state/frame/vxui-notification-service';

/**
 * Shows a card in the application's column of notices while the page contains it: `<vx-notification-item *appNotice
 * visible … />`.
 */
@Directive({ selector: '[appNotice]' })
export class NoticeDirective implements OnInit, OnDestroy {
  /** Called when the user repeats the action that has caused the error, to close its card. */
  readonly appNotice = input<(() => void) | '' | undefined>();
  private readonly notices = inject(VxuiNotificationService);
  private readonly part = inject<TemplateRef<unknown>>(TemplateRef);
  private readonly place = inject(ViewContainerRef);
  private card: NoticeCard | undefined;

  ngOnInit(): void {
    if (this.notices.hasColumn()) {
      this.card = { card: this.part, onNextAttempt: this.appNotice() || undefined };
      this.notices.addCard(this.card);
    } else {
      this.place.createEmbeddedView(this.part);
    }
  }

  ngOnDestroy(): void {
    if (this.card) this.notices.removeCard(this.card);
  }
}
