import assert from 'node:assert/strict';
import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { test } from 'node:test';
import { securityHeadersFor } from '../backend/security-headers.ts';
import { deploymentOf, headersFor, hostsOf, settingsAt } from './deployment.ts';
import { root } from './run.ts';

test('the policy lets the page reach the services that its settings name, and no others', async () => {
  const own = 'https://orvanta.example';
  const record = await settingsAt(own);
  const policy = (settings: typeof record) => securityHeadersFor(hostsOf(settings, own))['content-security-policy']!;
  assert.doesNotMatch(policy(record), /https?:/);

  const other = policy({
    ...record,
    apiBaseUrl: 'https://api.example/v1',
    auth0Client: { ...record.auth0Client, domain: 'login.example' },
    fleetImageBaseURL: 'https://pictures.example/fleet',
  });
  assert.match(other, /connect-src 'self' data: blob: https:\/\/api\.example https:\/\/login\.example;/);
  assert.match(other, /frame-src 'self' https:\/\/login\.example;/);
  assert.match(other, /img-src 'self' data: blob: https:\/\/pictures\.example;/);
});

test('a deployment is built with the record that its headers are made from', async () => {
  const { record, site } = deploymentOf('deployment');
  assert.notEqual(site, deploymentOf().site);
  const { apiBaseUrl } = await settingsAt('https://orvanta.invalid', record);
  assert.match(await headersFor(record), new RegExp(`connect-src [^;]*${new URL(apiBaseUrl).origin}`));
  assert.throws(() => deploymentOf('phone'), /no configuration of that name/);
});

test('no page names an address of its own, which would lead nowhere in another deployment', () => {
  const named = globSync('src/**/*.{ts,html}', { cwd: root }).filter(
    (file) =>
      !/(\.spec|core\/environment.*)\.ts$/.test(file) &&
      /['"`]\/outside\//.test(readFileSync(join(root, file), 'utf8')),
  );
  assert.deepEqual(named, []);
});
