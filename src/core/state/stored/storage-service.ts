import { Injectable } from '@angular/core';

/** What the store keeps: texts, and flags as they are. */
export type StoredValue = string | boolean;

const storeName = 'values';

function settled<T>(request: IDBRequest<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

/**
 * The device's own store of keys and values, which outlives the application. The browser serves requests in the order
 * in which they were issued, so a read that follows a write finds the written value.
 */
@Injectable({ providedIn: 'root' })
export class StorageService {
  private storage: Promise<IDBDatabase> | undefined;

  /** Opens the store with the first request; the next one tries again when that fails. */
  getStorage(): Promise<IDBDatabase> {
    this.storage ??= this.create().catch((error: unknown) => {
      this.storage = undefined;
      throw error;
    });
    return this.storage;
  }

  /** Done when the store has kept the value. */
  setItem(key: string, value: StoredValue): Promise<void> {
    return this.change((values) => values.put(value, key));
  }

  setItemJSON(key: string, value: unknown): Promise<void> {
    return this.setItem(key, JSON.stringify(value));
  }

  async getItem<T extends StoredValue = string>(key: string): Promise<T | null> {
    const storage = await this.getStorage();
    const values = storage.transaction(storeName).objectStore(storeName);
    return ((await settled(values.get(key))) as T | undefined) ?? null;
  }

  async getItemJSON<T>(key: string): Promise<T | null> {
    const text = await this.getItem(key);
    return text === null ? null : (JSON.parse(text) as T);
  }

  clear(): Promise<void> {
    return this.change((values) => values.clear());
  }

  private async create(): Promise<IDBDatabase> {
    const request = indexedDB.open('orvanta', 1);
    request.onupgradeneeded = () => request.result.createObjectStore(storeName);
    const storage = await settled(request);
    // The browser takes the store away when the user clears the site's data, another tab when it deletes the store.
    const forget = () => (this.storage = undefined);
    storage.onclose = forget;
    storage.onversionchange = () => {
      storage.close();
      forget();
    };
    return storage;
  }

  private async change(act: (values: IDBObjectStore) => IDBRequest): Promise<void> {
    const transaction = (await this.getStorage()).transaction(storeName, 'readwrite');
    const done = new Promise<void>((resolve, reject) => {
      transaction.oncomplete = () => resolve();
      transaction.onabort = () => reject(transaction.error);
    });
    act(transaction.objectStore(storeName));
    return done;
  }
}
