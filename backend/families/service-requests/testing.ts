import type { ServiceRequest, ServiceRequestListResult } from '../../../src/core/records/service-requests.ts';
import { inboxOf } from '../notifications/notify.ts';
import { type CallOptions, testBackend } from '../../testing.ts';

interface Body {
  data: unknown;
  errorMessage?: string;
  token?: string;
}

/** The seeded requests, by their readable number and with the people's names. */
export function testRequests() {
  const { callAs, store } = testBackend();

  async function ask<T>(who: string, method: string, path: string, body?: unknown, options?: CallOptions) {
    const reply = await callAs(who, method, `/servicemanagement/api/${path}`, body, options);
    return { status: reply.status, ...(reply.body as Body), data: (reply.body as Body).data as T };
  }
  async function request(number: number): Promise<ServiceRequest> {
    const path = `serviceRequest?SearchReq=${number}`;
    const { data } = await ask<ServiceRequestListResult['data']>('Ada Quinn', 'GET', path);
    return data.serviceRequestList[0]!;
  }
  /** The newest notice that somebody has about a request. */
  function latest(reader: string, number: number): string {
    const about = inboxOf(store)
      .all(reader)
      .filter(({ body }) => body.includes(`Service request ${number} `))
      .sort((a, b) => a.creationDateTime.localeCompare(b.creationDateTime));
    return about.length ? `${about.at(-1)!.title}: ${about.at(-1)!.body}` : '';
  }
  return { ask, request, callAs, store, latest };
}
