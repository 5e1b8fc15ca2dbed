import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { test } from 'node:test';
import { versionPlaces } from './phone-version.ts';
import { root } from './run.ts';

const read = (file: string) => readFileSync(join(root, file), 'utf8');
const { dependencies, devDependencies } = JSON.parse(read('package.json')) as Record<string, Record<string, string>>;
const plugins = Object.keys(dependencies!).filter((name) => /capacitor/.test(name) && name !== '@capacitor/core');

test('both phone projects register the scheme of the links into the app', () => {
  const scheme = /MobileAppScheme: '(.+):\/\/'/.exec(read('src/core/records/app-constants.ts'))?.[1];
  assert.ok(scheme);
  assert.match(read('android/app/src/main/AndroidManifest.xml'), /android:scheme="@string\/link_scheme"/);
  assert.match(
    read('android/app/src/main/res/values/strings.xml'),
    new RegExp(`<string name="link_scheme">${scheme}</string>`),
  );
  assert.match(
    read('ios/App/App/Info.plist'),
    new RegExp(`<key>CFBundleURLSchemes</key>\\s*<array>\\s*<string>${scheme}</string>`),
  );
});

test('both phone projects hold every plugin that the application uses', () => {
  for (const file of ['android/capacitor.settings.gradle', 'ios/App/CapApp-SPM/Package.swift']) {
    const project = read(file);
    assert.deepEqual(
      plugins.filter((name) => !project.includes(`node_modules/${name}`)),
      [],
      file,
    );
  }
});

test('both phone projects have the places into which the version is written', () => {
  const found = Object.entries(versionPlaces).map(([file, { version, build }]) =>
    [version, build].map((place) => read(file).match(place)?.length),
  );
  // The iPhone project names them for trying and for publishing.
  assert.deepEqual(found, [
    [1, 1],
    [2, 2],
  ]);
});

/** What each plugin has to be allowed on Android, and what iPhones have to be told about it. */
const permissions: Record<string, { android: string[]; ios: string[] }> = {
  '@capacitor-community/background-geolocation': {
    android: ['ACCESS_FINE_LOCATION', 'FOREGROUND_SERVICE', 'FOREGROUND_SERVICE_LOCATION'],
    ios: ['NSLocationAlwaysAndWhenInUseUsageDescription', 'NSLocationWhenInUseUsageDescription', 'UIBackgroundModes'],
  },
  '@capacitor/push-notifications': { android: ['POST_NOTIFICATIONS'], ios: [] },
  '@ebarooni/capacitor-calendar': {
    android: ['READ_CALENDAR', 'WRITE_CALENDAR'],
    // The calendar's own form offers contacts. Before iOS 17 that closes an app which does not say why it reads them.
    ios: ['NSCalendarsFullAccessUsageDescription', 'NSContactsUsageDescription'],
  },
};

test('both phone projects ask for what the plugins need, and for nothing else', () => {
  const needed = Object.entries(permissions).flatMap(([plugin, needs]) => (plugins.includes(plugin) ? [needs] : []));
  const manifest = read('android/app/src/main/AndroidManifest.xml');
  const asked = [...manifest.matchAll(/uses-permission android:name="android\.permission\.(\w+)"/g)].map(
    ([, name]) => name,
  );
  assert.deepEqual(
    asked.filter((name) => name !== 'INTERNET' && name !== 'ACCESS_COARSE_LOCATION').sort(),
    needed.flatMap(({ android }) => android).sort(),
  );
  const info = read('ios/App/App/Info.plist');
  for (const key of needed.flatMap(({ ios }) => ios))
    assert.match(info, new RegExp(`<key>${key}</key>\\s*<(string>\\w|array>)`));
});

test('project and plugins are made for the Capacitor in use', () => {
  const versions = { ...dependencies, ...devDependencies };
  const parts = ['core', 'cli', 'android', 'ios'].map((part) => versions[`@capacitor/${part}`]);
  assert.equal(new Set(parts).size, 1, parts.join(', '));

  // Each version of Capacitor has an Android Gradle plugin of its own, and the next major one refuses older builds.
  const gradlePlugin = (file: string) => /com\.android\.tools\.build:gradle:([\d.]+)/.exec(read(file))?.[1];
  const inUse = gradlePlugin('android/build.gradle');
  assert.ok(inUse);
  assert.equal(inUse, gradlePlugin('node_modules/@capacitor/android/capacitor/build.gradle'));
  const major = (version?: string) => version?.split('.')[0];
  assert.deepEqual(
    plugins.filter((name) => major(gradlePlugin(`node_modules/${name}/android/build.gradle`)) !== major(inUse)),
    [],
  );
});
