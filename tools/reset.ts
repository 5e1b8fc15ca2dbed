import { fail, openStore, readSettings } from '../backend/server.ts';
import { seed } from '../backend/seeds/index.ts';

try {
  const store = openStore(readSettings(process.env).data);
  store.transaction(() => {
    // The key stays, so that whoever is signed in remains it.
    store.clear('signing-key');
    seed(store);
  });
  store.close();
  console.log('The data are as on the first day, with dates around today.');
} catch (error) {
  fail(error);
}
