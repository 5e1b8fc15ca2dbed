import { Injectable } from '@angular/core';
import { digest } from './digest';

/** How long a start or a sign-out waits for a database that may never answer. */
const longest = 500;

/**
 * The sign-in that was ended last on this device. Browsers write local storage to the disk up to a minute later, so that
 * a computer which is switched off right after a sign-out would show the same person's pages again. Their database
 * writes at once. Where it does not answer, there is local storage alone.
 */
@Injectable({ providedIn: 'root' })
export class EndedSignIn {
  async keep(token: string): Promise<void> {
    const id = await digest(token);
    await inTime(use('readwrite', (store) => store.put(id, 'token')));
  }

  async is(token: string): Promise<boolean> {
    const ended = await inTime(use('readonly', (store) => store.get('token')));
    return ended === (await digest(token));
  }
}

function use(mode: IDBTransactionMode, step: (store: IDBObjectStore) => IDBRequest): Promise<unknown> {
  return new Promise((resolve, reject) => {
    const opening = indexedDB.open('orvanta-signed-out');
    opening.onupgradeneeded = () => opening.result.createObjectStore('values');
    opening.onerror = () => reject(opening.error);
    opening.onsuccess = () => {
      const database = opening.result;
      const transaction = database.transaction('values', mode, { durability: 'strict' });
      const request = step(transaction.objectStore('values'));
      transaction.oncomplete = () => resolve(request.result);
      transaction.onabort = () => reject(transaction.error);
      database.close();
    };
  });
}

/** The answer; nothing if it fails or does not come. */
function inTime(answer: Promise<unknown>): Promise<unknown> {
  const late = new Promise((resolve) => setTimeout(resolve, longest));
  return Promise.race([answer.catch(() => undefined), late]);
}
