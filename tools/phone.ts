import { join } from 'node:path';
import { checkAddresses, deploymentOf, settingsAt } from './deployment.ts';
import { writeLicencePage } from './licences.ts';
import { writeVersion } from './phone-version.ts';
import { root, run } from './run.ts';

/*
 * npm run phone     builds the application for phones and hands it to the projects in android/ and ios/
 *
 * SETTINGS names the deployment that the app works with, like that of "npm run build". Without it, ORIGIN is the address
 * of a local backend that phones reach.
 */

function fail(message: string): never {
  console.error(message);
  process.exit(1);
}

async function prepare() {
  const settings = process.env['SETTINGS'];
  const { configuration, record } = deploymentOf(settings);
  const origin = settings ? (await settingsAt('https://orvanta.invalid', record)).siteURL : process.env['ORIGIN'];
  const address = URL.parse(origin ?? '');
  if (address?.protocol !== 'https:')
    throw new Error('SETTINGS has to name the deployment that the app works with, or ORIGIN an address with https.');
  const values = await settingsAt(address.origin, record);
  checkAddresses(values);
  const services = new URL(values.apiBaseUrl).origin;
  return { configuration, origin: address.origin, services, version: writeVersion() };
}

const { configuration, origin, services, version } = await prepare().catch(({ message }: Error) => fail(message));

async function step(file: string, args: string[]): Promise<void> {
  const { code } = await run(file, args, { env: { NG_CLI_ANALYTICS: 'false' }, show: true });
  if (code !== 0) process.exit(code);
}

console.log('Building the phone app, which takes a minute or two …');
await step('node_modules/@angular/cli/bin/ng.js', [
  'build',
  'orvanta',
  `--configuration=${configuration},phone`,
  `--define=PHONE_ORIGIN='${origin}'`,
  '--progress=false',
]);
writeLicencePage(join(root, 'dist/phone'), { hasWayBack: true });
await step('node_modules/@capacitor/cli/bin/capacitor', ['sync']);
console.log(`
Version ${version} of the phone app works with ${services}. Open the projects by "npx cap open android" and "npx cap open ios".`);
