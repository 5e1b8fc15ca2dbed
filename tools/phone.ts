import { run } from './run.ts';

/*
 * npm run phone     builds the application for phones and hands it to the projects in android/ and ios/
 *
 * ORIGIN is the address of the deployment that the app works with.
 */

const origin = new URL(process.env['ORIGIN'] ?? 'https://orvanta.example').origin;

const steps: [file: string, args: string[]][] = [
  [
    'node_modules/@angular/cli/bin/ng.js',
    ['build', 'orvanta', '--configuration=production,phone', `--define=PHONE_ORIGIN='${origin}'`, '--progress=false'],
  ],
  ['node_modules/@capacitor/cli/bin/capacitor', ['sync']],
];

for (const [file, args] of steps) {
  const { code } = await run(file, args, { env: { NG_CLI_ANALYTICS: 'false' }, show: true });
  if (code !== 0) process.exit(code);
}
console.log(`The phone app works with ${origin}. Open the projects by "npx cap open android" and "npx cap open ios".`);
