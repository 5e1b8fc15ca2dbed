// Pages through two thousand users, and prints the frames while the list grows and scrolls and while somebody searches.
import type { Page } from '@playwright/test';
import { signInByHand } from '../journeys/fixtures.ts';
import type { UserRecord } from '../src/core/records/users.ts';
import { describeTimes } from './bench-measures.ts';

const count = 2000;

/** Answers every page of the list with copies of the first requesters. */
async function fillList(page: Page): Promise<void> {
  let some: UserRecord[] | undefined;
  await page.route('**/user/api/Requester?*', async (route) => {
    some ??= ((await (await route.fetch()).json()) as { data: UserRecord[] }).data;
    const { searchParams } = new URL(route.request().url());
    const [start, size] = [Number(searchParams.get('ContinuationToken')), Number(searchParams.get('PageLimit'))];
    const data = Array.from({ length: Math.min(size, count - start) }, (_, place) => ({
      ...some![place % some!.length]!,
      id: `user-${start + place}`,
    }));
    const end = start + data.length;
    await route.fulfill({ json: { data, token: end < count ? String(end) : null } });
  });
}

/** Scrolls to the end of the list as long as further pages come, and answers the times between the frames. */
function scroll(page: Page): Promise<number[]> {
  return page.evaluate(async (count) => {
    const table = document.querySelector('#userTable')!;
    const scroller = table.shadowRoot!.querySelector('.table-wrapper')!;
    const times: number[] = [];
    let last = performance.now();
    while (
      table.querySelectorAll('vx-table-row').length <= count ||
      scroller.scrollTop + scroller.clientHeight < scroller.scrollHeight - 1
    ) {
      scroller.scrollTop += 400;
      const now = await new Promise<number>((resolve) =>
        requestAnimationFrame(() => setTimeout(() => resolve(performance.now()))),
      );
      times.push(now - last);
      last = now;
    }
    return times;
  }, count);
}

/** The time from each key of a search to the frame that shows it. */
async function type(page: Page): Promise<number[]> {
  const box = page.locator('vx-search[label="Search Name or Email ID"] input');
  const heard = await box.evaluateHandle((box) => {
    const times: number[] = [];
    box.addEventListener('keydown', () => {
      const start = performance.now();
      requestAnimationFrame(() => setTimeout(() => times.push(performance.now() - start)));
    });
    return times;
  });
  await box.pressSequentially('a longer name', { delay: 50 });
  return heard.jsonValue();
}

export async function benchUsers(page: Page): Promise<void> {
  await fillList(page);
  await signInByHand(page, 'Ada Quinn');
  await page.goto('/user/administrator/manageprocess/manageusers');
  await page.locator('#userTable').waitFor();
  console.log(`${count} users, frames while the list grows and scrolls: ${describeTimes(await scroll(page))}`);
  console.log(`a letter typed into the search beside them shows after: ${describeTimes(await type(page))}`);
}
