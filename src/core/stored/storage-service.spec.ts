import { StorageService } from './storage-service';

describe('StorageService', () => {
  const storage = new StorageService();

  afterEach(() => storage.clear());

  it('serves requests in order and keeps values beyond its own life', async () => {
    void storage.setItem('a', 'first');
    const first = storage.getItem('a');
    void storage.setItemJSON('a', { of: 'second' });
    const second = storage.getItemJSON('a');
    await storage.setItem('flag', true);
    expect([await first, await second]).toEqual(['first', { of: 'second' }]);

    const next = new StorageService();
    expect(await next.getItem('flag')).toBe(true);
    await next.clear();
    expect({ a: await storage.getItem('a'), flag: await storage.getItemJSON('flag') }).toEqual({ a: null, flag: null });
  });

  it('fails what it cannot do, and goes on with the next request', async () => {
    await storage.setItem('a', 'not JSON');
    await expect(storage.getItemJSON('a')).rejects.toThrow(SyntaxError);
    await expect(storage.setItem('a', 'too long'.repeat(2_000_000))).rejects.toThrow();
    expect(await storage.getItem('a')).toBe('not JSON');
  });
});
