import { createStore, type UseStore } from 'idb-keyval';
import { firstValueFrom, from, timeout } from 'rxjs';

/** A store that has not answered after so many milliseconds never will. */
const longest = 10_000;

/**
 * A store of keys and values in the browser's own database. In WebKit, a transaction that is open when its page is left
 * blocks the database for all later pages of the tab, so leaving the page aborts it.
 */
export function deviceStore(database: string, name: string): UseStore {
  const connect = createStore(database, name);
  const open = new Set<IDBTransaction>();
  let isLeft = false;
  // A page that comes back is woken before it is shown, and its lists read themselves again at once.
  for (const name of ['resume', 'visibilitychange', 'pageshow']) {
    addEventListener(name, () => (isLeft &&= name === 'visibilitychange' && document.hidden), { capture: true });
  }
  addEventListener('pagehide', () => {
    isLeft = true;
    open.forEach((transaction) => transaction.abort());
  });
  return (mode, use) => {
    const work = connect(mode, (store) => {
      const { transaction } = store;
      open.add(transaction);
      for (const end of ['complete', 'abort']) transaction.addEventListener(end, () => open.delete(transaction));
      // The database was still being opened when the page was left.
      if (isLeft) transaction.abort();
      return use(store);
    });
    return firstValueFrom(from(work).pipe(timeout(longest)));
  };
}
