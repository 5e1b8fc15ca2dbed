/**
 * Resolves when `Temporal` is available; browsers without it load it first. The application starts only then, so no
 * module may use `Temporal` while it is being imported. Modules that also run in Node.js, which lacks it, begin with
 * `await temporalReady`.
 */
export const temporalReady: Promise<unknown> =
  'Temporal' in globalThis ? Promise.resolve() : import('temporal-polyfill/global');
