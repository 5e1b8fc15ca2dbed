import { Injectable, type TemplateRef } from '@angular/core';
import { getErrorMessage } from '../clients/error-message';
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
  icon?: string;
  visible?: boolean;
}

/** The notices on the page, in the order in which they came. Each is known by its record: two can read the same. */
@Injectable({ providedIn: 'root' })
export class VxuiNotificationService {
  private readonly queue = new StateStore<readonly NoticeItem[]>([]);
  /** The notices now, then the whole list after each change. */
  readonly notificationItems$ = this.queue.state$;

  showSuccessNotification(message: string, label = 'Success', duration = 'long', slot?: TemplateRef<unknown>): void {
    this.showCustomNotification({ messages: [message], label, duration, slot, type: 'confirmation' });
  }

  /** Takes a text, or a failed call. */
  showErrorNotification(error: unknown, label = 'Error', duration = '', slot?: TemplateRef<unknown>): void {
    const message = typeof error === 'string' ? error : getErrorMessage(error);
    this.showCustomNotification({ messages: [message], label, duration, slot, type: 'error' });
  }

  showCustomNotification(item: NoticeItem): void {
    item.visible = true;
    this.queue.updateState([...this.items(), item]);
  }

  clearNotificationItem(item: NoticeItem): void {
    this.queue.updateState(this.items().filter((shown) => shown !== item));
  }

  private items(): readonly NoticeItem[] {
    return this.queue.state ?? [];
  }
}
