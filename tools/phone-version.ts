import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './run.ts';

/** Where the phone projects name the version that people see, and the build number by which stores tell builds apart. */
export const versionPlaces = {
  'android/app/build.gradle': { version: /(?<=versionName ").*(?=")/g, build: /(?<=versionCode )\d+/g },
  'ios/App/App.xcodeproj/project.pbxproj': {
    version: /(?<=MARKETING_VERSION = ).*(?=;)/g,
    build: /(?<=CURRENT_PROJECT_VERSION = ).*(?=;)/g,
  },
};

/** Writes the version of the application into both phone projects. */
export function writeVersion(): string {
  const file = readFileSync(join(root, 'src/assets/version/versioninfo.txt'), 'utf8');
  const { MajorVersion: version } = JSON.parse(file) as { MajorVersion: string };
  if (!/^\d+(\.\d+){0,2}$/.test(version))
    throw new Error(`The stores take versions like "1.2.0", and versioninfo.txt says "${version}".`);
  // Stores refuse a build whose number is not higher than the last one's: minutes rise on every machine.
  const build = String(Math.floor(Date.now() / 60_000));
  for (const [name, places] of Object.entries(versionPlaces)) {
    const project = readFileSync(join(root, name), 'utf8');
    writeFileSync(join(root, name), project.replace(places.version, version).replace(places.build, build));
  }
  return `${version} (${build})`;
}
