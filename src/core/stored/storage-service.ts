import { Injectable } from '@angular/core';
import { DeviceStore } from './device-store';

/** What the store keeps: texts, and flags as they are. */
export type StoredValue = string | boolean;

/** What the device keeps of the sign-in. It outlives the application. */
@Injectable({ providedIn: 'root' })
export class StorageService {
  private readonly values = new DeviceStore('orvanta');

  async setItem(key: string, value: StoredValue): Promise<void> {
    this.values.set(key, value);
  }

  setItemJSON(key: string, value: unknown): Promise<void> {
    return this.setItem(key, JSON.stringify(value));
  }

  async getItem<T extends StoredValue = string>(key: string): Promise<T | null> {
    return this.values.get<T>(key);
  }

  async getItemJSON<T>(key: string): Promise<T | null> {
    const text = await this.getItem(key);
    return text === null ? null : (JSON.parse(text) as T);
  }

  /** For calls, which must not wait. */
  readNow(key: string): string | null {
    return this.values.get(key);
  }

  async removeItem(key: string): Promise<void> {
    this.values.remove(key);
  }

  async clear(): Promise<void> {
    this.values.clear();
  }
}
