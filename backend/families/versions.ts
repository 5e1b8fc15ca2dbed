import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Call, Endpoint } from '../endpoint.ts';

/** The client's own version: with another one the phone app locks its specialists out. */
async function version({ services }: Call): Promise<object> {
  const file = await readFile(join(services.site, 'assets/version/versioninfo.txt'), 'utf8');
  const { MajorVersion: backendVersion } = JSON.parse(file) as { MajorVersion: string };
  return { backendVersion, playStoreLink: '', appStoreLink: '' };
}

export const versionEndpoints: Endpoint[] = [
  { method: 'GET', path: '/version/backend', mayCall: 'anybody', answer: version },
];
