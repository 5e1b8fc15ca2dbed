import { type Endpoint, Failure } from './endpoint.ts';

interface Match {
  endpoint: Endpoint;
  params: Record<string, string>;
}

function decode(segment: string): string {
  let value: string;
  try {
    value = decodeURIComponent(segment);
  } catch {
    throw new Failure(400, 'The address is not valid');
  }
  if (value === '' || value === '.' || value === '..') throw new Failure(400, 'The address is not valid');
  return value;
}

/** A key for sorting paths: at the first difference, a fixed word comes before a value. */
const shape = (words: string[]): string => words.map((word) => (word === ':' ? '1' : '0')).join('');

/** Finds the endpoint of a request. Letter case does not matter, and fixed words win over values. */
export class Router {
  readonly #endpoints: { words: string[]; names: string[]; endpoint: Endpoint }[];

  constructor(endpoints: readonly Endpoint[]) {
    this.#endpoints = endpoints
      .map((endpoint) => {
        const names = endpoint.path.split('/').slice(1);
        return { names, words: names.map((name) => (name.startsWith(':') ? ':' : name.toLowerCase())), endpoint };
      })
      .sort((a, b) => (shape(a.words) < shape(b.words) ? -1 : 1));
  }

  /**
   * Whether an address belongs to the backend and not to the application's pages. There may still be no endpoint for
   * it.
   */
  knows(path: string): boolean {
    const [family, second] = path.toLowerCase().split('/').slice(1);
    return (
      second === 'api' || family === 'outside' || this.#endpoints.some(({ words }) => `/${words.join('/')}` === path)
    );
  }

  /** `path` as it came over the wire, still encoded. */
  find(method: string, path: string): Match | undefined {
    const segments = path.replace(/\/$/, '').split('/').slice(1);
    for (const { words, names, endpoint } of this.#endpoints) {
      if (endpoint.method !== method || words.length !== segments.length) continue;
      if (!words.every((word, i) => word === ':' || word === segments[i]!.toLowerCase())) continue;
      const params: Record<string, string> = {};
      names.forEach((name, i) => {
        if (words[i] === ':') params[name.slice(1)] = decode(segments[i]!);
      });
      return { endpoint, params };
    }
    return undefined;
  }
}
