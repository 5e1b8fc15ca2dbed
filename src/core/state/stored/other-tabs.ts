import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import type { LoggedInUser } from './stored-state';

/** What a tab tells the others. The store that they share says nothing when one of them changes it. */
export type TabNews =
  | { is: 'signedIn'; person: string }
  | { is: 'signedOut' }
  | { is: 'userChanged'; user: LoggedInUser }
  /** Somebody is at work there. */
  | { is: 'active' };

/** The other tabs and windows in which this browser shows the application. */
@Injectable({ providedIn: 'root' })
export class OtherTabs {
  private readonly channel = new BroadcastChannel('orvanta');
  private readonly news = new Subject<TabNews>();
  readonly news$ = this.news.asObservable();

  constructor() {
    this.channel.onmessage = ({ data }: MessageEvent<TabNews>) => this.news.next(data);
  }

  tell(news: TabNews): void {
    this.channel.postMessage(news);
  }
}
