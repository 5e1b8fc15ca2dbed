import { Injectable } from '@angular/core';
import { filter, fromEvent, map, type Observable, share } from 'rxjs';

/** What happens in another tab. Who has signed in, and the changed record, lie in the store. */
export type TabNews =
  | 'signedIn'
  | 'signedOut'
  | 'userChanged'
  /** The user is active in that tab. */
  | 'active';

const key = 'orvanta-news';

/**
 * Connects the tabs and windows of this browser that show the application. The news travel with the changes of the store
 * that they tell of. By any other way they would be faster, and their readers would still find what was stored before.
 */
@Injectable({ providedIn: 'root' })
export class OtherTabs {
  private readonly all = fromEvent<StorageEvent>(window, 'storage').pipe(
    filter((event) => event.key === key && event.newValue !== null),
    map(({ newValue }) => newValue as TabNews),
    share(),
  );

  news(...kinds: TabNews[]): Observable<TabNews> {
    return this.all.pipe(filter((news) => kinds.includes(news)));
  }

  tell(news: TabNews): void {
    localStorage.setItem(key, news);
    // The same news once more would be no change.
    localStorage.removeItem(key);
  }
}
