import type { Page } from '@playwright/test';
import { signIn, test } from './fixtures.ts';
import { orderForms } from './two-people/order-forms.ts';
import { people } from './two-people/people.ts';
import { preorders } from './two-people/preorders.ts';
import { procedures } from './two-people/procedures.ts';
import { requests } from './two-people/requests.ts';

// Each room of the application has its records in a file of its own.
const works = [...people, ...requests, ...orderForms, ...procedures, ...preorders];

// Two sign-ins for each.
test.slow();

for (const work of works) {
  test(`${work.record}: what two people do at once stays`, async ({ browser, baseURL }) => {
    const open = async (name: string): Promise<Page> => {
      const context = await browser.newContext({ baseURL });
      const page = await context.newPage();
      await signIn(page, name);
      return page;
    };
    const [one, other] = await Promise.all(work.people.map(open));
    await work.run(one!, other!);
  });
}
