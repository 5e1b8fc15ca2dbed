import { NgTemplateOutlet } from '@angular/common';
import { afterRenderEffect, Component, DestroyRef, DOCUMENT, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter } from 'rxjs';
import { kitElements } from '../../kit/angular';
import { type Notice, type NoticeCard, VxuiNotificationService } from '../state/frame/vxui-notification-service';

/**
 * All notices, above the page and its dialogs, so that nothing moves as they come and go. They stand at the foot, in the
 * corner where no page has its commands, and in narrow windows above the tabs of a phone and above its keyboard.
 */
@Component({
  selector: 'app-notice-column',
  imports: [NgTemplateOutlet, kitElements],
  template: `
    <vx-notifications position="bottom-left" (focusin)="hold($event)">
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
      z-index: 2000;
      max-height: 50dvh;
    }
    @media (width <= 1024px) {
      vx-notifications {
        --bottom: calc(max(7rem, var(--keyboard, 0px) + 0.5rem) + env(safe-area-inset-bottom));
      }
    }
    /* The drawer of a phone has its commands there. */
    :host-context(:root:has(vx-drawer[position='bottom'][visible])) vx-notifications {
      inset: calc(4rem + env(safe-area-inset-top)) 0 auto;
    }
  `,
})
export class NoticeColumnComponent {
  private readonly document = inject(DOCUMENT);
  protected readonly notices = inject(VxuiNotificationService);
  /** What had the focus before a notice was pressed. It gets the focus back when the notice goes. */
  private former: HTMLElement | null = null;

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    this.followPages();
    afterRenderEffect(() => {
      this.notices.column();
      const { activeElement, body } = this.document;
      if (element.contains(activeElement)) return;
      if (activeElement === body) this.former?.focus({ preventScroll: true });
      this.former = null;
    });
    const destroyRef = inject(DestroyRef);
    const view = window.visualViewport!;
    const rise = (): void =>
      element.style.setProperty('--keyboard', `${window.innerHeight - view.height - view.offsetTop}px`);
    view.addEventListener('resize', rise);
    destroyRef.onDestroy(() => view.removeEventListener('resize', rise));
    this.notices.hasColumn.set(true);
    destroyRef.onDestroy(() => this.notices.hasColumn.set(false));
  }

  /**
   * An error that names no record belongs to its page, and goes as that is left. It may have been told on the way to the
   * page, so each outlasts one change.
   */
  private followPages(): void {
    const pages = new WeakMap<Notice, string>();
    const ended = inject(Router).events.pipe(filter((event) => event instanceof NavigationEnd));
    ended.pipe(takeUntilDestroyed()).subscribe(({ urlAfterRedirects }) => {
      const page = urlAfterRedirects.replace(/[?#].*/, '');
      for (const notice of this.notices.outcomes().filter(({ type, subject }) => type === 'error' && !subject)) {
        if ((pages.get(notice) ?? page) !== page) this.notices.end(notice);
        else pages.set(notice, page);
      }
    });
  }

  protected hold({ relatedTarget, currentTarget }: FocusEvent): void {
    if (!(currentTarget as Element).contains(relatedTarget as Node | null)) this.former = relatedTarget as HTMLElement;
  }

  protected isCard(notice: Notice): notice is NoticeCard {
    return 'card' in notice;
  }
}
