/**
 * Settled once `Temporal` is there: browsers that lack it load it. The application waits for it before it starts, so no
 * module may use `Temporal` while it is being loaded. Node.js lacks it too; a module that runs there begins with
 * `await temporalReady`.
 */
export const temporalReady: Promise<unknown> =
  'Temporal' in globalThis ? Promise.resolve() : import('temporal-polyfill/global');
