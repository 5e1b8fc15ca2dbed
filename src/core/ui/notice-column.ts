import { NgTemplateOutlet } from '@angular/common';
import { Component, DOCUMENT, DestroyRef, ElementRef, afterEveryRender, effect, inject, signal } from '@angular/core';
import { UiKitModule } from '../../kit/angular';
import { type NoticeCard, type NoticeItem, VxuiNotificationService } from '../state/frame/vxui-notification-service';

/** The button or menu entry that a click or Enter belongs to, whichever part of it was hit. */
function targetOf(event: Event): Element | null {
  const target = event.target instanceof Element ? event.target : null;
  return target?.closest('vx-button, vx-menu-item, vx-icon, button') ?? target;
}

/** The column that shows all notices. */
@Component({
  selector: 'app-notice-column',
  imports: [NgTemplateOutlet, UiKitModule],
  template: `
    <vx-notifications position="top-right" [style.--list.px]="listHeight()">
      @for (notice of notices.column(); track notice) {
        @if (isCard(notice)) {
          <ng-container [ngTemplateOutlet]="notice.card" />
        } @else {
          <vx-notification-item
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
    /* Start below the header, so that its icons stay accessible. */
    vx-notifications {
      --top: calc(env(safe-area-inset-top) + var(--vx-access-bar-mobile-height) + 0.5rem + var(--list));
      z-index: 2000;
    }
    @media (width > 1024px) {
      vx-notifications {
        --top: calc(var(--vx-access-bar-height) + 0.5rem + var(--list));
      }
    }
  `,
})
export class NoticeColumnComponent {
  private readonly document = inject(DOCUMENT);
  protected readonly notices = inject(VxuiNotificationService);
  protected readonly listHeight = signal(0);
  /** The element that the user has pressed last, and for each notice the one that was pressed before it appeared. */
  private lastTarget: Element | null = null;
  private readonly causes = new WeakMap<NoticeItem | NoticeCard, Element>();

  constructor() {
    const element = inject<ElementRef<Element>>(ElementRef).nativeElement;
    const listening = new AbortController();
    const options = { capture: true, signal: listening.signal };
    const attempt = (event: Event): void => {
      if (!element.contains(event.target as Node)) this.clearErrorsOf(targetOf(event));
    };
    this.document.addEventListener('click', attempt, options);
    this.document.addEventListener('keydown', (event) => event.key === 'Enter' && attempt(event), options);
    this.notices.hasColumn.set(true);
    inject(DestroyRef).onDestroy(() => {
      listening.abort();
      this.notices.hasColumn.set(false);
    });
    effect(() => {
      for (const notice of this.notices.column()) {
        if (this.lastTarget && !this.causes.has(notice)) this.causes.set(notice, this.lastTarget);
      }
    });
    afterEveryRender(() => this.makeRoom());
  }

  protected isCard(notice: NoticeItem | NoticeCard): notice is NoticeCard {
    return 'card' in notice;
  }

  /** Closes an error when the user presses again the element that has caused it. */
  private clearErrorsOf(target: Element | null): void {
    this.lastTarget = target;
    for (const notice of this.notices.column()) {
      if (this.causes.get(notice) !== target) continue;
      if (this.isCard(notice)) notice.onNextAttempt?.();
      else if (notice.type === 'error') this.notices.clearNotificationItem(notice);
    }
  }

  /** Moves the column below the open list of push messages, but never further than to the middle of the window. */
  private makeRoom(): void {
    const list = this.document.getElementById('notifications-list-element');
    if (!list) return;
    const height = list.hasAttribute('visible') ? list.offsetHeight : 0;
    this.listHeight.set(Math.min(height, window.innerHeight / 2));
  }
}
