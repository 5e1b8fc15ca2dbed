import { Injectable } from '@angular/core';
import { clear, createStore, get, set, type UseStore } from 'idb-keyval';
import { firstValueFrom, from, timeout } from 'rxjs';

/** What the store keeps: texts, and flags as they are. */
export type StoredValue = string | boolean;

/** A store that has not answered after so many milliseconds never will. */
const longest = 10_000;

/**
 * The device's own store of keys and values, which outlives the application. The browser serves requests in the order
 * in which they were issued, so a read that follows a write finds the written value.
 */
@Injectable({ providedIn: 'root' })
export class StorageService {
  /** Opened by the first request. If that fails, the next request tries again. */
  private readonly connect = createStore('orvanta', 'values');
  private readonly open = new Set<IDBTransaction>();

  constructor() {
    // In WebKit, a transaction that is open when its page is left blocks the store for all later pages of the tab.
    addEventListener('pagehide', () => this.open.forEach((transaction) => transaction.abort()));
  }

  /** Done when the store has kept the value. */
  async setItem(key: string, value: StoredValue): Promise<void> {
    await set(key, value, this.values);
  }

  setItemJSON(key: string, value: unknown): Promise<void> {
    return this.setItem(key, JSON.stringify(value));
  }

  async getItem<T extends StoredValue = string>(key: string): Promise<T | null> {
    return (await get<T>(key, this.values)) ?? null;
  }

  async getItemJSON<T>(key: string): Promise<T | null> {
    const text = await this.getItem(key);
    return text === null ? null : (JSON.parse(text) as T);
  }

  async clear(): Promise<void> {
    await clear(this.values);
  }

  private readonly values: UseStore = (mode, use) => {
    const work = this.connect(mode, (store) => {
      const { transaction } = store;
      this.open.add(transaction);
      for (const end of ['complete', 'abort']) {
        transaction.addEventListener(end, () => this.open.delete(transaction));
      }
      return use(store);
    });
    return firstValueFrom(from(work).pipe(timeout(longest)));
  };
}
