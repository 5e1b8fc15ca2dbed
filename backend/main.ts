import { fail, readSettings, startServer } from './server.ts';

try {
  console.log(`Orvanta is ready: ${await startServer(readSettings(process.env))}`);
} catch (error) {
  fail(error);
}
