import assert from 'node:assert/strict';
import { test } from 'node:test';
import { licencePage, readLicences } from './licences.ts';

test('the page lists every package of the build with its own text', () => {
  const line = '-'.repeat(80);
  const list = `${line}\nPackage: rxjs\nLicense: "Apache-2.0"\n\nTerms <1>\n\n${line}\nPackage: lit\nLicense: "BSD-3-Clause"\n\nTerms 2\n${line}`;
  const licences = readLicences(list);
  assert.deepEqual(
    licences.map(({ name, kind, text }) => [name, kind, text]),
    [
      ['lit', 'BSD-3-Clause', 'Terms 2'],
      ['rxjs', 'Apache-2.0', 'Terms <1>'],
    ],
  );
  assert.match(licencePage(licences), /Terms &#60;1&#62;/);
});
