import { test } from './fixtures.ts';
import { orderForms } from './two-people/order-forms.ts';
import { people } from './two-people/people.ts';
import { preorders } from './two-people/preorders.ts';
import { procedures } from './two-people/procedures.ts';
import { requests } from './two-people/requests.ts';

// Each room of the application has its records in a file of its own.
const works = [...people, ...requests, ...orderForms, ...procedures, ...preorders];

for (const work of works) {
  test(`${work.record}: what two people do at once stays`, async ({ join }) => {
    const [one, other] = await Promise.all(work.people.map((name) => join(name)));
    await work.run(one!, other!);
  });
}
