import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import type { LoggedInUser } from './stored-state';

/** Messages between tabs. They are necessary because changes in the shared store raise no event in other tabs. */
export type TabNews =
  | { is: 'signedIn'; person: string }
  | { is: 'signedOut' }
  | { is: 'userChanged'; user: LoggedInUser }
  /** The user is active in that tab. */
  | { is: 'active' };

/** Connects the tabs and windows of this browser that show the application. */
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
