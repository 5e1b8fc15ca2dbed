import { Injectable } from '@angular/core';
import { clear, get, set } from 'idb-keyval';
import { deviceStore } from './device-store';

/** What the store keeps: texts, and flags as they are. */
export type StoredValue = string | boolean;

/**
 * The device's own store of keys and values, which outlives the application. The browser serves requests in the order
 * in which they were issued, so a read that follows a write finds the written value.
 */
@Injectable({ providedIn: 'root' })
export class StorageService {
  /** Opened by the first request. If that fails, the next request tries again. */
  private readonly values = deviceStore('orvanta', 'values');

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
}
