/**
 * Keys and values in the browser's profile, for every tab and across restarts. They lie in local storage, which answers
 * at once: WebKit's database never answers again in a tab that has left a page in the middle of a transaction.
 */
export class DeviceStore {
  private readonly prefix: string;

  constructor(name: string) {
    this.prefix = `${name}/`;
  }

  get<T>(key: string): T | null {
    return JSON.parse(localStorage.getItem(this.prefix + key) ?? 'null') as T | null;
  }

  set(key: string, value: unknown): void {
    localStorage.setItem(this.prefix + key, JSON.stringify(value));
  }

  remove(key: string): void {
    localStorage.removeItem(this.prefix + key);
  }

  clear(): void {
    for (const key of Object.keys(localStorage)) if (key.startsWith(this.prefix)) localStorage.removeItem(key);
  }
}
