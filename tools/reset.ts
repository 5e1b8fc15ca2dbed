import { fail, readSettings, resetStore } from '../backend/server.ts';

try {
  resetStore(readSettings(process.env).data);
  console.log('The data are as on the first day, with dates around today.');
} catch (error) {
  fail(error);
}
