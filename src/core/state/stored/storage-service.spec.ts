/*
 * Runs the service against the browser database, first with overlapping requests and then with
 * failing ones. Every test gets a new service, but all share one database, so each test ends by
 * emptying it.
 */
import { StorageService } from './storage-service';

describe('StorageService', () => {
  let storage: StorageService;

  beforeEach(() => (storage = new StorageService()));

  afterEach(async () => {
    // Comes first because clearing needs the real database functions.
    vi.restoreAllMocks();
    await storage.clear();
  });

  it('opens once, serves requests in order and keeps values beyond its own life', async () => {
    const open = vi.spyOn(indexedDB, 'open');
    // Not awaited, so that the next requests are issued while this one is still open.
    void storage.setItem('a', 'first');
    const first = storage.getItem('a');
    void storage.setItemJSON('a', { of: 'second' });
    const second = storage.getItemJSON('a');
    await storage.setItem('flag', true);
    expect([await first, await second]).toEqual(['first', { of: 'second' }]);
    expect(open).toHaveBeenCalledTimes(1);

    const next = new StorageService();
    expect(await next.getItem('flag')).toBe(true);
    // Both services use the same database, so the first one finds its values gone too.
    await next.clear();
    expect({ a: await storage.getItem('a'), flag: await storage.getItemJSON('flag') }).toEqual({ a: null, flag: null });
  });

  it('fails what it cannot do, and goes on with the next request', async () => {
    const open = vi.spyOn(indexedDB, 'open').mockImplementation(() => {
      throw new Error('no store');
    });
    const refused = await Promise.allSettled([storage.getItem('a'), storage.setItem('a', '1')]);
    expect(refused.map(({ status }) => status)).toEqual(['rejected', 'rejected']);
    open.mockRestore();

    await storage.setItem('a', 'not JSON');
    await expect(storage.getItemJSON('a')).rejects.toThrow(SyntaxError);
    // Aborting undoes the transaction, so the write rejects and the earlier text stays.
    vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore) {
      this.transaction.abort();
      return undefined as never;
    });
    await expect(storage.setItem('a', 'lost')).rejects.toBeDefined();
    expect(await storage.getItem('a')).toBe('not JSON');
  });
});
