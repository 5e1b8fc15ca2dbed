import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  afterRenderEffect,
  Component,
  DestroyRef,
  DOCUMENT,
  ElementRef,
  inject,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter, fromEvent, merge } from 'rxjs';
import { kitElements } from '../../kit/angular';
import { type Notice, type NoticeCard, VxuiNotificationService } from '../state/frame/vxui-notification-service';

/**
 * All notices, in a bar at the foot of the window, or above what has to keep its place there: the tabs of a phone, its
 * keyboard, and the line that ends an edit. Pages and menus end above it, so that it covers nothing, and what stands at
 * their upper end does not move. While a dialog is open, the bar is at the upper edge. The rules are in `styles.css`.
 */
@Component({
  selector: 'app-notice-column',
  imports: [NgTemplateOutlet, kitElements],
  template: `
    <vx-notifications position="bottom" #bar (focusin)="hold($event)">
      @for (notice of notices.column(); track notice) {
        @if (isCard(notice)) {
          <ng-container [ngTemplateOutlet]="notice.card" />
        } @else {
          <vx-notification-item
            compact
            visible
            [icon]="notice.icon"
            [duration]="notice.duration"
            [label]="notice.label"
            [type]="notice.type"
            (close)="notices.clearNotificationItem(notice)"
          >
            @for (message of notice.messages; track $index) {
              <vx-text>{{ message }}</vx-text>
            }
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
      bottom: max(var(--below-notices, env(safe-area-inset-bottom)), var(--keyboard, 0px));
      max-height: 50dvh;
    }
  `,
})
export class NoticeColumnComponent {
  private readonly document = inject(DOCUMENT);
  protected readonly notices = inject(VxuiNotificationService);
  private readonly bar = viewChild.required<string, ElementRef<HTMLElement>>('bar', { read: ElementRef });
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
    const { style } = this.document.documentElement;
    const sizes = new ResizeObserver(() =>
      style.setProperty('--notices', `${this.bar().nativeElement.offsetHeight}px`),
    );
    afterNextRender(() => sizes.observe(this.bar().nativeElement));
    destroyRef.onDestroy(() => {
      sizes.disconnect();
      style.removeProperty('--notices');
    });
    const view = window.visualViewport!;
    const rise = (): void =>
      element.style.setProperty('--keyboard', `${window.innerHeight - view.height - view.offsetTop}px`);
    const moved = merge(fromEvent(view, 'resize'), fromEvent(view, 'scroll'));
    moved.pipe(takeUntilDestroyed()).subscribe(rise);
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
