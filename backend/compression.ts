import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';

type Encoding = 'br' | 'gzip';

const compress: Record<Encoding, (content: Uint8Array) => Promise<Uint8Array<ArrayBuffer>>> = {
  // Medium quality takes a few milliseconds, the best one takes seconds for a long list.
  br: (content) => promisify(brotliCompress)(content, { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } }),
  gzip: promisify(gzip),
};

/** Images and fonts are compressed already, and event streams must arrive line by line. */
const worthwhile = /^(text\/(?!event-stream)|application\/(\w+\+)?json|image\/svg)/;
/** Smaller answers fit into one packet anyway. */
const smallest = 1024;

/** The encodings that a browser accepts, best first. */
export function encodingsIn(accepted = ''): Encoding[] {
  const offers = accepted.split(',').map((each) => each.split(';').map((part) => part.trim().toLowerCase()));
  const takes = (encoding: Encoding): boolean =>
    offers.some(([name, weight]) => name === encoding && !/^q=0(\.0*)?$/.test(weight ?? ''));
  return (['br', 'gzip'] as const).filter(takes);
}

/** The answer in the best encoding that the browser accepts. */
export async function compressed(answer: Response, accepted?: string): Promise<Response> {
  const { headers } = answer;
  if (!worthwhile.test(headers.get('content-type') ?? '') || headers.has('content-encoding')) return answer;
  const content = new Uint8Array(await answer.arrayBuffer());
  const [encoding] = content.length < smallest ? [] : encodingsIn(accepted);
  const result = new Response(encoding ? await compress[encoding](content) : content, answer);
  result.headers.set('vary', 'accept-encoding');
  if (encoding) result.headers.set('content-encoding', encoding);
  return result;
}
