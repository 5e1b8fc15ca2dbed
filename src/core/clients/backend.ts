import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { defer, type Observable } from 'rxjs';
import { environment } from '../environment';
import { query } from './address';

type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** Parameter names and values; absent values are left out. */
export type QueryValues = Parameters<typeof query>[0];

/** Text, or a function where it holds values: one of these may be refused, and that is to fail the stream. */
export type Path = string | (() => string);

interface Call {
  body?: unknown;
  query?: QueryValues;
  headers?: Record<string, string>;
}

/** Sends the calls of every REST client; each subscription sends its own. */
@Injectable({ providedIn: 'root' })
export class Backend {
  private readonly http = inject(HttpClient);
  private readonly base = environment.apiBaseUrl.replace(/\/+$/, '');

  /** Answers the parsed body. */
  json<T>(method: Method, path: Path, call: Call = {}): Observable<T> {
    return defer(() => this.http.request<T>(method, this.address(path), this.options(call)));
  }

  /** Answers the body as it came, which may be empty. The body of a failure is a text as well. */
  text(method: Method, path: Path, call: Call = {}): Observable<string> {
    return defer(() => this.http.request(method, this.address(path), { ...this.options(call), responseType: 'text' }));
  }

  private address(path: Path): string {
    return `${this.base}/${typeof path === 'string' ? path : path()}`;
  }

  private options(call: Call) {
    return { body: call.body, headers: call.headers, params: call.query && query(call.query) };
  }
}
