import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { test } from 'node:test';
import { root } from './run.ts';

const read = (file: string) => readFileSync(join(root, file), 'utf8');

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
  const { dependencies } = JSON.parse(read('package.json')) as { dependencies: Record<string, string> };
  const plugins = Object.keys(dependencies).filter((name) => /capacitor/.test(name) && name !== '@capacitor/core');
  for (const file of ['android/capacitor.settings.gradle', 'ios/App/CapApp-SPM/Package.swift']) {
    const project = read(file);
    assert.deepEqual(
      plugins.filter((name) => !project.includes(`node_modules/${name}`)),
      [],
      file,
    );
  }
});
