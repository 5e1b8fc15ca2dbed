import { NgTemplateOutlet } from '@angular/common';
import { Component, DOCUMENT, DestroyRef, ElementRef, afterNextRender, effect, inject, viewChild } from '@angular/core';
import { kitElements } from '../../kit/angular';
import { focusedElement, isInside } from '../../kit/overlays/placement/surroundings';
import { type NoticeCard, type NoticeItem, VxuiNotificationService } from '../state/frame/vxui-notification-service';

/** The button or menu entry that a click or Enter belongs to, whichever part of it was hit. */
function targetOf(event: Event): Element | null {
  const target = event.target instanceof Element ? event.target : null;
  return target?.closest('vx-button, vx-menu-item, vx-icon, button') ?? target;
}

/**
 * All notices, in a bar along the lower edge of the window. Pages, dialogs and drawers end above it, so that it covers
 * nothing that can be pressed, and nothing moves at their upper end.
 */
@Component({
  selector: 'app-notice-column',
  imports: [NgTemplateOutlet, kitElements],
  template: `
    <vx-notifications position="top-right" #bar>
      @for (notice of notices.column(); track notice) {
        @if (isCard(notice)) {
          <ng-container [ngTemplateOutlet]="notice.card" />
        } @else {
          <vx-notification-item
            row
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
      inset: auto 0 0;
      width: 100%;
      max-height: 50%;
      padding: 0 env(safe-area-inset-right) env(safe-area-inset-bottom) env(safe-area-inset-left);
    }
  `,
})
export class NoticeColumnComponent {
  private readonly document = inject(DOCUMENT);
  protected readonly notices = inject(VxuiNotificationService);
  private readonly bar = viewChild.required<string, ElementRef<HTMLElement>>('bar', { read: ElementRef });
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
    const sizes = new ResizeObserver(() => this.makeRoom());
    afterNextRender(() => sizes.observe(this.bar().nativeElement));
    inject(DestroyRef).onDestroy(() => {
      sizes.disconnect();
      this.document.documentElement.style.removeProperty('--vx-safe-bottom');
    });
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

  private makeRoom(): void {
    const { style } = this.document.documentElement;
    const bar = this.bar().nativeElement;
    const isEmpty = !bar.querySelector('[visible]');
    if (isEmpty) style.removeProperty('--vx-safe-bottom');
    else style.setProperty('--vx-safe-bottom', `${bar.offsetHeight}px`);
    const focused = focusedElement();
    if (isEmpty || !focused || isInside(bar, focused)) return;
    // The page has become lower. What has the focus stays where it was, and may lie below its edge now.
    const { top, bottom } = focused.getBoundingClientRect();
    const edge = bar.getBoundingClientRect().top;
    if (top < innerHeight && bottom > edge) focused.scrollIntoView({ block: 'nearest' });
  }
}
