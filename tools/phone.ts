import { join } from 'node:path';
import { settingsAt } from './deployment.ts';
import { writeLicencePage } from './licences.ts';
import { writeVersion } from './phone-version.ts';
import { root, run } from './run.ts';

/*
 * npm run phone     builds the application for phones and hands it to the projects in android/ and ios/
 *
 * ORIGIN is the address of the deployment that the app works with.
 */

const address = URL.parse(process.env['ORIGIN'] ?? '');
if (address?.protocol !== 'https:') {
  console.error('ORIGIN has to name the deployment that the app works with, for instance https://orvanta.example.');
  process.exit(1);
}

async function step(file: string, args: string[]): Promise<void> {
  const { code } = await run(file, args, { env: { NG_CLI_ANALYTICS: 'false' }, show: true });
  if (code !== 0) process.exit(code);
}

let version: string;
try {
  version = writeVersion();
} catch (error) {
  console.error((error as Error).message);
  process.exit(1);
}

console.log('Building the phone app, which takes a minute or two …');
await step('node_modules/@angular/cli/bin/ng.js', [
  'build',
  'orvanta',
  '--configuration=production,phone',
  `--define=PHONE_ORIGIN='${address.origin}'`,
  '--progress=false',
]);
writeLicencePage(join(root, 'dist/phone'), { hasWayBack: true });
await step('node_modules/@capacitor/cli/bin/capacitor', ['sync']);
const { apiBaseUrl } = await settingsAt(address.origin);
console.log(`
Version ${version} of the phone app works with ${new URL(apiBaseUrl).origin}. Open the projects by "npx cap open android" and "npx cap open ios".`);
