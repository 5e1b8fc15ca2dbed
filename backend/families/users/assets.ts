import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { type Call, type Endpoint, Failure } from '../../endpoint.ts';
import { orderFormTemplate } from '../../seeds/order-form-template.ts';
import { defaultSettings } from '../notifications/topics.ts';

const folderOfFiles = join(import.meta.dirname, '../../assets');

/** Assets that are generated, or that have another name in the file system. */
const written: Record<string, () => unknown> = {
  'json/order-form-template.json': orderFormTemplate,
  'json/default-new-onboarded-user-settings.json': () => [
    defaultSettings('HealthSpecialist'),
    defaultSettings('Requester'),
  ],
  'json/default-Requester-settings.json': () => ({ data: [{ id: '', ...defaultSettings('Requester') }] }),
  'json/default-HealthSpecialist-settings.json': () => ({ data: [{ id: '', ...defaultSettings('HealthSpecialist') }] }),
  'json/default-Administrator-settings.json': () => ({ data: [{ id: '', ...defaultSettings('Administrator') }] }),
  'json/default-SupportAdmin-settings.json': () => ({ data: [{ id: '', ...defaultSettings('SupportAdmin') }] }),
};
const elsewhere: Record<string, string> = {
  'json/country-list.prod.json': 'json/country-list.json',
  'json/country-list.orvanta-prod.json': 'json/country-list.json',
};

/** Such a name cannot lead out of its folder. */
const plainName = /^[A-Za-z0-9_-]+(\.[A-Za-z0-9_-]+)*$/;

async function asset({ query, services }: Call): Promise<unknown> {
  const folder = query.get('foldername') ?? '';
  const file = query.get('filename') ?? '';
  const missing = new Failure(404, 'This document does not exist');
  if (!plainName.test(folder) || !plainName.test(file)) throw missing;
  const name = `${folder}/${file}`;
  if (Object.hasOwn(written, name)) return written[name]?.();
  // The build writes the list of licences, so it is in the folder of the application.
  const path =
    folder === 'ReadMeOSS' ? join(services.site, 'assets', name) : join(folderOfFiles, elsewhere[name] ?? name);
  const content = await readFile(path).catch(() => undefined);
  if (!content) throw missing;
  const type = file.endsWith('.json') ? 'application/json' : 'text/html; charset=utf-8';
  return new Response(new Uint8Array(content), { headers: { 'content-type': type } });
}

export const assetEndpoints: Endpoint[] = [
  { method: 'GET', path: '/user/api/assets', mayCall: 'signedIn', duringSignIn: true, answer: asset },
];
