import { expect, signIn, test } from './fixtures.ts';
import { aims, emptyCache, homes, openHome } from './homes.ts';

for (const home of homes) {
  test(`${home.name} takes few requests and bytes up to its first row`, async ({ page, context }) => {
    await signIn(page, home.person);
    await page.close();
    const { addresses, kilobytes } = await openHome(context, home, emptyCache);
    expect(addresses.length, addresses.join('\n')).toBeLessThanOrEqual(aims.requests);
    expect(kilobytes).toBeLessThanOrEqual(aims.kilobytes);
  });
}
