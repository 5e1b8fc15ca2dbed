import { digest } from './digest';

/** How many milliseconds a start or a sign-out waits for a database that may never answer. */
const longest = 500;

/**
 * Keeps which sign-in was ended last on this device. Browsers write local storage to the disk up to a minute later, so that
 * a computer which is switched off right after a sign-out would show the same person's pages again. Their database
 * writes at once. Where it does not answer, there is local storage alone.
 */
export async function keepEnded(token: string): Promise<void> {
  const id = await digest(token);
  await inDatabase((store) => store.put(id, 0));
}

export async function isEnded(token: string): Promise<boolean> {
  return (await inDatabase((store) => store.get(0))) === (await digest(token));
}

/** Gives nothing if the step fails or takes too long. */
function inDatabase(step: (store: IDBObjectStore) => IDBRequest): Promise<unknown> {
  return new Promise((resolve) => {
    setTimeout(resolve, longest);
    const opening = indexedDB.open('orvanta-signed-out');
    opening.onupgradeneeded = () => opening.result.createObjectStore('values');
    opening.onsuccess = () => {
      const transaction = opening.result.transaction('values', 'readwrite');
      const request = step(transaction.objectStore('values'));
      transaction.oncomplete = () => resolve(request.result);
      opening.result.close();
    };
  });
}
