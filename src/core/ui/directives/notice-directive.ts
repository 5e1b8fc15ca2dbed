import { Directive, type OnDestroy, type OnInit, TemplateRef, ViewContainerRef, inject, input } from '@angular/core';
import { type NoticeCard, VxuiNotificationService } from '../../state/frame/vxui-notification-service';

/**
 * Puts a card into the application's column of notices, as the newest, for as long as the page has it:
 * `<vx-notification-item *appNotice visible … />`.
 */
@Directive({ selector: '[appNotice]' })
export class NoticeDirective implements OnInit, OnDestroy {
  /** Closes the card of an error when the user tries again what it has come from. */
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
