import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Endpoint } from '../endpoint.ts';

const versionFile = join(import.meta.dirname, '../../src/assets/version/versioninfo.txt');

/** The version of this client. If it were higher, the phone app would lock its specialists out. */
async function version(): Promise<object> {
  const file = await readFile(versionFile, 'utf8');
  const { MajorVersion: backendVersion } = JSON.parse(file) as { MajorVersion: string };
  return { backendVersion, playStoreLink: '', appStoreLink: '' };
}

export const versionEndpoints: Endpoint[] = [
  { method: 'GET', path: '/version/backend', mayCall: 'anybody', answer: version },
];
