import { Component, DestroyRef, ElementRef, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { errorNotice, NotificationModel } from '../core/state/frame/notification-element-settings';
import { untilRead } from '../core/time/poll';
import { ComponentWrapperComponent } from '../core/ui/component-wrapper';
import { nextTurn } from '../core/ui/directives/next-turn';
import { NotificationElementComponent } from '../core/ui/notification-element';
import type { PageState } from '../core/state/frame/page-state';
import { PageBarDirective } from '../core/ui/page-bar';
import { kitElements } from '../kit/angular';
import { CreateTagsComponent } from './create-tags';
import { ListTagsComponent } from './list-tags';
import { RecentTagsComponent } from './recent-tags';
import { TagLists } from './tag-lists';

/** Where administrators keep the tags of their organization. */
@Component({
  selector: 'app-managetags',
  imports: [
    PageBarDirective,
    kitElements,
    ComponentWrapperComponent,
    CreateTagsComponent,
    ListTagsComponent,
    NotificationElementComponent,
    RecentTagsComponent,
  ],
  providers: [TagLists],
  templateUrl: './manage-tags.html',
  styleUrl: './manage-tags.css',
})
export class ManageTagsComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly formElement = viewChild.required<unknown, ElementRef<HTMLElement>>(CreateTagsComponent, {
    read: ElementRef,
  });

  protected readonly pageState = signal<PageState>('loading');
  protected readonly notice = signal(new NotificationModel());
  protected readonly lists = inject(TagLists);

  constructor() {
    untilRead(() => this.lists.refresh())
      .pipe(takeUntilDestroyed())
      .subscribe((answer) => {
        if (answer) this.notice.set(new NotificationModel());
        else if (this.pageState() === 'loading') this.notice.set(errorNotice());
        this.pageState.set(answer ? 'ready' : 'failed');
      });
  }

  protected showNotification(notice: NotificationModel): void {
    this.notice.set(notice);
    // Somebody else may have changed the tags, which is why the call was refused.
    if (notice.notificationType === 'error') this.lists.refresh().subscribe({ error: console.error });
  }

  /** The button is disabled once its tag was added. The focus then moves to the form around it. */
  protected goOn(): void {
    nextTurn(this.destroyRef, () => {
      const { activeElement, body } = document;
      const isLost = activeElement === body || activeElement?.hasAttribute('disabled');
      if (isLost) this.formElement().nativeElement.focus({ preventScroll: true });
    });
  }
}
