import { HttpClient, HttpErrorResponse, type HttpHeaders, type HttpResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { defer, map, type Observable } from 'rxjs';
import { environment } from '../environment';
import { query } from './address';

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** Parameter names and values; absent values are left out. */
export type QueryValues = Parameters<typeof query>[0];

/** A path that holds values is a function: `path` may refuse a value, and the error then belongs in the stream. */
export type Path = string | (() => string);

interface Call {
  body?: unknown;
  query?: QueryValues;
  headers?: Record<string, string>;
}

function isWebPage(headers: HttpHeaders): boolean {
  return Boolean(headers.get('content-type')?.toLowerCase().startsWith('text/html'));
}

/**
 * The body of an answer. The backend never answers with a web page: if one comes, a proxy or a sign-in in between has
 * sent it, and the call has failed although its status says success.
 */
function bodyOf(answer: HttpResponse<string>): string {
  const { headers, status, statusText } = answer;
  const url = answer.url ?? undefined;
  const body = answer.body ?? '';
  const isPage = isWebPage(headers) || /^\s*</.test(body);
  if (body && isPage) throw new HttpErrorResponse({ error: body, headers, status, statusText, url });
  return body;
}

/** Sends the calls of every REST client; each subscription sends its own. */
@Injectable({ providedIn: 'root' })
export class Backend {
  private readonly http = inject(HttpClient);
  protected readonly root: string = environment.apiBaseUrl;

  /** Answers the parsed body, or null when it is empty. Anything that is no JSON is a failure. */
  json<T>(method: Method, path: Path, call: Call = {}): Observable<T> {
    return defer(() => this.http.request<T>(method, this.address(path), this.options(call)));
  }

  /** Answers the body as it came, which may be empty. The body of a failure is a text as well. */
  text(method: Method, path: Path, call: Call = {}): Observable<string> {
    return this.answer(method, path, call).pipe(map(bodyOf));
  }

  /** Answers a document: the one thing that the backend has as a web page. */
  page(path: Path, call: Call = {}): Observable<string> {
    return this.answer('GET', path, call).pipe(map(({ body }) => body ?? ''));
  }

  /** Answers a file, or null when there is none. */
  file(path: Path, call: Call = {}): Observable<ArrayBuffer | null> {
    const settings = { observe: 'response', responseType: 'arraybuffer' } as const;
    return defer(() => this.http.get(this.address(path), { ...this.options(call), ...settings })).pipe(
      map((answer) => {
        const { headers, status, statusText } = answer;
        if (!isWebPage(headers)) return answer.body?.byteLength ? answer.body : null;
        throw new HttpErrorResponse({ headers, status, statusText, url: answer.url ?? undefined });
      }),
    );
  }

  private answer(method: Method, path: Path, call: Call): Observable<HttpResponse<string>> {
    const settings = { observe: 'response', responseType: 'text' } as const;
    return defer(() => this.http.request(method, this.address(path), { ...this.options(call), ...settings }));
  }

  private address(path: Path): string {
    return `${this.root.replace(/\/+$/, '')}/${typeof path === 'string' ? path : path()}`;
  }

  private options(call: Call) {
    return { body: call.body, headers: call.headers, params: call.query && query(call.query) };
  }
}
