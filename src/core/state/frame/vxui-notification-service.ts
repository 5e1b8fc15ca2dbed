import { computed, Injectable, signal, type TemplateRef } from '@angular/core';
import { getErrorMessage } from '../../clients/error-message';
import { StateStore } from './state-store';

/** One notice in the corner of the page. */
export interface NoticeItem {
  /** One line each. */
  messages: string[];
  label: string;
  type?: 'confirmation' | 'error';
  /** "long", "short" or milliseconds; a notice without a duration stays until the user closes it. */
  duration?: string;
  /** Shown below the messages. */
  slot?: TemplateRef<unknown>;
  /** A button below everything else. */
  action?: { label: string; run: () => void };
  icon?: string;
  visible?: boolean;
}

/** A notice that a page draws itself; `*appNotice` hands it over. */
export interface NoticeCard {
  readonly card: TemplateRef<unknown>;
  /** Closes an error when the user tries again what it has come from. */
  readonly onNextAttempt: (() => void) | undefined;
}

/**
 * All notices of the application stand in one column below the header, the newest first.
 *
 * Where a page puts its own: what went well or failed and needs no answer goes through `showSuccessNotification` and
 * `showErrorNotification` here. What the user has to confirm with "Ok" before the page goes on is a
 * `<notification-element>` in the page's template, and any other card is one under `*appNotice`. None of them needs a
 * place of its own, and an error goes by itself when the user tries again.
 */
@Injectable({ providedIn: 'root' })
export class VxuiNotificationService {
  private readonly queue = new StateStore<readonly NoticeItem[]>([]);
  private readonly all = signal<readonly (NoticeItem | NoticeCard)[]>([]);
  /** The notices now, then the whole list after each change. */
  readonly notificationItems$ = this.queue.state$;
  /** These and the cards that pages draw, the newest first. */
  readonly column = computed(() => this.all().toReversed());
  /** Whether the column is on the page; without it cards stay where they are written. */
  readonly hasColumn = signal(false);

  showSuccessNotification(message: string, label = 'Success', duration = 'long', slot?: TemplateRef<unknown>): void {
    this.showCustomNotification({ messages: [message], label, duration, slot, type: 'confirmation' });
  }

  /** Takes a text, or a failed call. One that still stands there takes the place of an equal one: the user reads it once. */
  showErrorNotification(error: unknown, label = 'Error', duration = '', slot?: TemplateRef<unknown>): NoticeItem {
    const message = typeof error === 'string' ? error : getErrorMessage(error);
    const equal = this.items().find(
      ({ type, label: title, messages }) => type === 'error' && title === label && messages.join() === message,
    );
    if (equal) this.clearNotificationItem(equal);
    const notice: NoticeItem = { messages: [message], label, duration, slot, type: 'error' };
    this.showCustomNotification(notice);
    return notice;
  }

  showCustomNotification(item: NoticeItem): void {
    item.visible = true;
    this.queue.updateState([...this.items(), item]);
    this.all.update((all) => [...all, item]);
  }

  clearNotificationItem(item: NoticeItem): void {
    this.queue.updateState(this.items().filter((shown) => shown !== item));
    this.all.update((all) => all.filter((shown) => shown !== item));
  }

  addCard(card: NoticeCard): void {
    this.all.update((all) => [...all, card]);
  }

  removeCard(card: NoticeCard): void {
    this.all.update((all) => all.filter((shown) => shown !== card));
  }

  private items(): readonly NoticeItem[] {
    return this.queue.state ?? [];
  }
}
