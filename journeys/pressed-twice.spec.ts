/*
 * Presses measured spots on the screen twice or in quick succession and checks what came of it:
 * which dialog opened, what was ticked or removed, and which commands left the page. A spot is
 * measured while its target can be pressed, then used as bare coordinates, so a later press hits
 * whatever lies there by then. One group of tests runs for mouse and finger with several pauses
 * between presses. The others answer commands with an error, or let a colleague be quicker, and
 * then press the same spot again. Listeners and routes have to be in place before the press they
 * are to observe.
 */
import type { Locator, Page } from '@playwright/test';
import type { ServiceRequest } from '../src/core/records/service-requests.ts';
import { expect, inDays, signIn, test } from './fixtures.ts';
import { findSpecialist, findUser, userRows } from './steps.ts';

/*
 * Hands that know their places press at once, and hands that tremble press twice. The first always counts; of two presses on
 * the same spot the second never reaches what the first has brought about. And whoever is refused presses again without
 * looking, which means the same once more, or nothing.
 */

type Device = 'mouse' | 'finger';

/**
 * A point in the viewport, in CSS pixels. It does not follow its element: after scrolling or a
 * change of layout it names whatever has come to lie there, and the tests rely on that.
 */
interface Place {
  x: number;
  y: number;
}

/**
 * The trial click waits until the target is visible, still, enabled and uncovered, and scrolls it
 * into view, but presses nothing. So the box measured afterwards is where a press would land. A
 * box at 100, 40 that is 80 wide and 20 high gives the place 140, 50.
 */
async function placeOf(target: Locator): Promise<Place> {
  // Tried first: whatever is still being loaded or slides in has no place yet.
  await target.click({ trial: true });
  // The box is null for an element that isn't rendered, which the trial click has just ruled out.
  const { x, y, width, height } = (await target.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

/**
 * Goes to the coordinates without waiting for or checking any element, unlike a locator's click.
 * The mouse button stays down for 80 ms, so a click takes at least that long. press-again.ts wraps
 * locators, keyboard and touchscreen, but not page.mouse, so a refused mouse click is not repeated
 * from there.
 */
const press = (page: Page, device: Device, { x, y }: Place): Promise<void> =>
  device === 'mouse' ? page.mouse.click(x, y, { delay: 80 }) : page.touchscreen.tap(x, y);

/** Presses one place after another without looking. */
async function pressInTurn(page: Page, device: Device, places: readonly Place[], pause: number): Promise<void> {
  for (const [index, place] of places.entries()) {
    // The pause lies between presses: index 0 is falsy, so the first press goes at once. It runs
    // from the end of the previous press, after the button was released.
    if (index) await page.waitForTimeout(pause);
    await press(page, device, place);
  }
}

/**
 * Presses twice what opens something, in slow motion: so the pause counts, and not by how much a busy machine is late.
 */
async function pressTwice(page: Page, target: Locator, device: Device, pause: number): Promise<void> {
  // Measured at normal speed and before the first press. Afterwards the target may be covered, and
  // the trial click would wait.
  const place = await placeOf(target);
  // The playback rate is set through the DevTools protocol, which ties this helper to Chromium.
  const session = await page.context().newCDPSession(page);
  await session.send('Animation.enable');
  await session.send('Animation.setPlaybackRate', { playbackRate: 1 / 10 });
  // Animations run at a tenth of their speed, so the pause is ten times as long: 150 becomes 1500
  // ms, in which an animation gets as far as it otherwise would in 150. A delay of 50 ms then
  // counts like 5.
  await pressInTurn(page, device, [place, place], pause * 10);
  // Set back so that the steps after this helper see animations at full speed again.
  await session.send('Animation.setPlaybackRate', { playbackRate: 1 });
  await session.detach();
}

/** Presses twice whatever removes the first of many: the second press is not for the one that takes its place. */
async function removeFirst(page: Page, removers: Locator, device: Device, pause: number): Promise<void> {
  // Read before the press, because afterwards the second entry is the first. There must be at
  // least two entries, and their labels must differ, or the checks below prove nothing.
  const next = (await removers.nth(1).getAttribute('aria-label'))!;
  const place = await placeOf(removers.first());
  // An entry takes its time to leave. Here it takes more, for a busy machine may be late with the second press.
  await page.evaluate(() => {
    // The sheet stays until the page is loaded anew. A second call on the same page adds the same
    // rule once more, which changes nothing.
    const slow = new CSSStyleSheet();
    slow.replaceSync('.leaving { animation-duration: 4s !important }');
    document.adoptedStyleSheets.push(slow);
  });
  // The second does not wait until a busy machine has answered the first.
  const first = press(page, device, place);
  // Counted from the start of the first press, unlike in pressInTurn. With the mouse held for 80
  // ms, a pause of 100 leaves about 20 ms between release and next press; a pause under 80 would
  // make the two clicks overlap.
  await page.waitForTimeout(pause);
  // Waits for both presses, so a failure of the first one surfaces here as well.
  await Promise.all([first, press(page, device, place)]);
  // Waits until the former second entry has moved up. Had the second press removed that one too,
  // the label of the third would end up here.
  await expect(removers.first()).toHaveAttribute('aria-label', next);
  // Nor does it go a little later.
  await page.waitForTimeout(300);
  // The check above passes as soon as the label fits once, so it is repeated after a while to
  // catch a late second removal.
  await expect(removers.first()).toHaveAttribute('aria-label', next);
}

/** Counts the commands that leave the page. */
function commands(page: Page): string[] {
  // The caller gets this very array, and it keeps growing while the page sends. Requests from
  // before the call are missing, so the moment of calling decides what counts.
  const sent: string[] = [];
  // The event comes when a request is issued, so commands that a route answers itself are counted
  // too.
  page.on('request', (request) => {
    const address = new URL(request.url()).pathname;
    // Paths that end in one of these three words are left out, as they would upset the exact
    // counts the tests expect.
    if (!['GET', 'OPTIONS'].includes(request.method()) && !/\/(register|telemetry|updateLogin)$/.test(address)) {
      sent.push(`${request.method()} ${address}`);
    }
  });
  return sent;
}

// The touchscreen's tap throws in a context without touch support.
test.use({ hasTouch: true });

// Declares the tests below once per device. The device is part of the title because titles within
// a file must be unique.
for (const device of ['mouse', 'finger'] as const) {
  test(`what an administrator presses at once by ${device} counts`, async ({ page }) => {
    await signIn(page, 'Ada Quinn');
    await page.goto('/user/administrator/manageprocess/manageusers');
    const enroll = page.getByRole('button', { name: 'Enroll' });
    const invitation = page.getByRole('dialog', { name: /^Enroll / });
    const specialist = invitation.getByRole('radio', { name: 'Health Specialist' });
    // Enroll is measured before its dialog opens. The dialog is then opened once just to measure
    // the radio button, so that the rounds below can press both places without waiting for
    // anything.
    const place = await placeOf(enroll);
    await enroll.click();
    const places = [place, await placeOf(specialist)];
    for (const pause of [100, 300, 600]) {
      // A round starts with the dialog open, left so by the measuring or by the round before. It
      // has to be gone before the places are pressed, or the first press would meet the dialog
      // instead of Enroll.
      await invitation.getByRole('button', { name: 'Cancel' }).click({ delay: 80 });
      await expect(invitation).toBeHidden();
      await pressInTurn(page, device, places, pause);
      await expect(specialist).toBeChecked();
    }
    await invitation.getByRole('button', { name: 'Cancel' }).click({ delay: 80 });

    for (const pause of [100, 300, 600]) {
      await page.goto('/user/administrator/servicerequest');
      const row = page.locator('vx-table-row:not([slot])').nth(2);
      // The first run of four or more digits in the row, such as 1005 in a text that contains it.
      const number = /\d{4,}/.exec((await row.textContent())!)![0];
      const assign = await placeOf(page.getByRole('button', { name: /^(Assign|Reassign)/ }));
      // The dialog must name the number of the row pressed just before. If the second press came
      // too early for the selection, it would show another request or none.
      await pressInTurn(page, device, [await placeOf(row), assign], pause);
      await expect(page.getByRole('dialog')).toContainText(number);
    }
  });

  test(`what a requester ticks at once by ${device} counts`, async ({ page }) => {
    await signIn(page, 'Rita Song');
    for (const pause of [100, 300, 600]) {
      await page.goto('/user/requester/createorder');
      await page.getByRole('option', { name: 'Prefilled clinic' }).click();
      const [hand, chest] = ['X-Ray Hand', 'X-Ray Chest'].map((name) => page.getByRole('checkbox', { name }));
      // Both places are worked out before pressInTurn starts. Measuring the second one between the
      // presses would wait for the page and so hide a press that came too soon.
      await pressInTurn(page, device, [await placeOf(hand!), await placeOf(chest!)], pause);
      await expect(hand!).toBeChecked();
      await expect(chest!).toBeChecked();
    }
  });

  test(`an administrator presses a bin twice by ${device}, and it does one thing`, async ({ page }) => {
    await signIn(page, 'Ada Quinn');
    // Starts after signing in, so that nothing sent on the way there is counted.
    const sent = commands(page);
    await findSpecialist(page, 'Mona Shah');
    for (const pause of [150, 350]) {
      // The question shows that the first press counted. That the second did not answer it shows
      // in the empty list after both rounds.
      await pressTwice(page, page.locator(userRows).getByRole('button', { name: /delete/i }), device, pause);
      await expect(page.getByRole('dialog')).toContainText('Are you sure you want to delete Mona Shah?');
      await page.getByRole('button', { name: 'Cancel' }).click();
      await expect(page.getByRole('dialog')).toHaveCount(0);
    }
    // Has to come before the removals below, which are not meant to leave this list empty.
    expect(sent).toEqual([]);

    for (const pause of [150, 350]) {
      await page.goto('/user/administrator/manageprocess/orderforms');
      await page.getByRole('option', { name: 'Urgent imaging' }).click();
      const people = page.locator('app-associate-users').getByRole('button', { name: /^Remove / });
      await removeFirst(page, people, device, pause);
    }

    await page.setViewportSize({ width: 900, height: 900 });
    await page.goto('/user/administrator/notifications');
    const entries = page.getByRole('button', { name: /^Delete: / });
    // Both rounds run on the same page, and the second again reads the label of a second entry, so
    // at least three entries are needed at the start.
    for (const pause of [100, 200]) await removeFirst(page, entries, device, pause);
  });

  test(`a specialist presses twice by ${device}, and takes one offer and no step`, async ({ page }) => {
    await page.setViewportSize({ width: 390, height: 844 });
    await signIn(page, 'Hana Berg');
    const sent = commands(page);
    const step = page.locator('vx-menu-item.next:visible');
    const update = page.getByRole('button', { name: /^Update/ }).first();
    for (const pause of [150, 350]) {
      // The first press must bring up the next step, and the second must not take it: the step is
      // still visible, and no command has been sent by the end of the rounds.
      await pressTwice(page, update, device, pause);
      await expect(step).toBeVisible();
      await page.keyboard.press('Escape');
      await expect(step).toHaveCount(0);
    }
    expect(sent).toEqual([]);

    const accept = page.getByRole('button', { name: /^Accept/ });
    for (const [index, pause] of [100, 200].entries()) {
      // Without the notice about the last one.
      await page.goto('/user/healthspecialist/requests');
      await removeFirst(page, accept, device, pause);
      // Two presses, one acceptance: exactly 1 after the first round and 2 after the second, since
      // the list goes on across page loads.
      expect(sent.filter((each) => each.includes('/accept'))).toHaveLength(index + 1);
    }
  });
}

/** Refuses a command, and presses again at the same place: that sends the same command, and opens nothing else. */
async function pressRefused(page: Page, button: Locator): Promise<void> {
  // Before it shows, calls may be under way that lead to it.
  const place = await placeOf(button);
  // Reading goes on as usual, passed on to other routes or the network. Commands get a 500 here
  // and don't reach the server, so what is being saved or deleted stays as it was.
  await page.route(/\/api\//, (route) =>
    route.request().method() === 'GET'
      ? route.fallback()
      : route.fulfill({ status: 500, json: { errorMessage: 'Not now' } }),
  );
  const sent = commands(page);
  for (const times of [1, 2, 3]) {
    await press(page, 'mouse', place);
    // Exactly one more command per press: 1, 2, then 3. A press that is swallowed leaves the count
    // short, and one that sends twice overshoots it.
    await expect.poll(() => sent.length).toBe(times);
    await expect(page.locator('vx-notifications').getByText('Not now')).toBeVisible();
    // Measuring again also waits until the button can be pressed once more. The place must be
    // exactly the same, or the next press at the old coordinates could meet something else.
    expect(await placeOf(button)).toEqual(place);
  }
  // Compares method and path of the three commands, not their bodies.
  expect(new Set(sent).size).toBe(1);
  // Without this, the commands of later steps on the same page would be refused as well.
  await page.unroute(/\/api\//);
}

/** Something to save, and what lies at the lower end of it. */
const saves = [
  {
    what: 'a person, in a column beside the list',
    size: { width: 1366, height: 768 },
    address: 'manageusers',
    // Leaves something changed and unsaved, with the save button ready to be measured. The other
    // entries do the same.
    begin: async (page: Page) => {
      await page.locator(userRows).first().click();
      await page.getByRole('button', { name: /^Edit / }).click();
      await page.getByRole('textbox', { name: 'City' }).fill('Hamburg');
    },
    save: 'Update',
    // Must be reachable once the refusal is showing: a trial click on it fails if the notice still
    // covers it after scrolling.
    last: (page: Page) => page.locator('app-read-field').last(),
  },
  {
    what: 'an order form, on a phone',
    size: { width: 390, height: 844 },
    address: 'orderforms',
    begin: async (page: Page) => {
      await page.getByRole('option', { name: 'Urgent imaging' }).click();
      await page.locator('#formName input').fill('Imaging by night');
    },
    save: 'Save',
    last: (page: Page) => page.getByRole('button', { name: /^Remove / }).last(),
  },
  {
    what: 'a procedure, in a dialog as high as the window',
    size: { width: 1366, height: 480 },
    address: 'procedures',
    begin: async (page: Page) => {
      await page.getByRole('button', { name: 'Add procedure to All Procedures' }).click();
      await page.getByRole('textbox', { name: 'Procedure name' }).fill('Night scan');
      await page.getByRole('textbox', { name: 'Duration' }).fill('20');
    },
    save: 'Save',
    last: (page: Page) => page.getByRole('textbox', { name: 'Description' }),
  },
];

for (const { what, size, address, begin, save, last } of saves) {
  test(`whoever is refused saves again by a press at the same place: ${what}`, async ({ page }) => {
    await page.setViewportSize(size);
    await signIn(page, 'Ada Quinn', `/user/administrator/manageprocess/${address}`);
    await begin(page);
    await pressRefused(page, page.getByRole('button', { name: save, exact: true }));
    // Nothing lies behind the notice for good.
    await last(page).click({ trial: true });
  });
}

test('a question stays where it is until its answer has been carried out', async ({ page }) => {
  // Locators are looked up at each use, so this pair serves whichever dialog is open at the time.
  const yes = page.getByRole('dialog').getByRole('button', { name: /^(Yes|Continue)$/ });
  const no = page.getByRole('dialog').getByRole('button', { name: /^(No|Cancel)$/ });
  await signIn(page, 'Ada Quinn');
  await page.goto('/user/administrator/manageprocess/manageusers');
  await findUser(page, 'Ella Moss');
  await page.getByRole('button', { name: 'ReInvite' }).click();
  await pressRefused(page, yes);
  // Closes the question, which a refusal leaves open. The later ones are left behind by loading
  // another page.
  await no.click();
  await page.setViewportSize({ width: 390, height: 844 });
  await page.getByRole('button', { name: 'More about Ella Moss' }).click();
  await page.getByText('Delete', { exact: true }).click();
  await pressRefused(page, yes);

  await page.setViewportSize({ width: 1366, height: 768 });
  await page.goto('/user/administrator/manageprocess/procedures');
  // Exact, because names otherwise match as substrings, and "Ultrasound" would also find
  // "Ultrasound Heart".
  for (const name of ['Imaging', 'Ultrasound', 'Ultrasound Heart'])
    await page.getByRole('button', { name, exact: true }).click();
  await page.getByRole('button', { name: 'Delete Ultrasound Heart' }).click();
  await pressRefused(page, yes);

  await page.goto('/user/administrator/manageprocess/tags');
  await page.getByRole('button', { name: 'Delete Weekend' }).click();
  await pressRefused(page, yes);
});

test('a pre-order is updated and its customer told by the next press, after a refusal', async ({ page }) => {
  await signIn(page, 'Olga Reed');
  await page.locator('app-preorder-form-list-view vx-table-row', { hasText: 'Owen Diaz' }).click();
  await page.locator('#editPreorder').click();
  await page.locator('#status').click();
  await page.locator('#status').getByRole('option', { name: 'Confirmed' }).click();
  await page.locator('#updatePreorder').click();
  // The status is changed and the first button pressed beforehand, so the commands counted are
  // those of this button alone.
  await pressRefused(page, page.getByRole('button', { name: 'Update and Notify' }));
});

test('an administrator who is refused presses again at the same spot, and assigns nobody else', async ({ page }) => {
  await signIn(page, 'Ada Quinn');
  const dialog = page.locator('#assignModal');
  const sent: unknown[] = [];
  // Answers the assignment itself, so no request is really assigned and the second round can start
  // from the same one.
  await page.route('**/servicerequest/assign', (route) => {
    sent.push((route.request().postDataJSON() as { HealthSpecialistId: string }).HealthSpecialistId);
    return route.fulfill({ status: 409, json: { errorMessage: 'No time any more' } });
  });
  for (const [width, pause] of [
    [1366, 300],
    [390, 2000],
  ] as const) {
    await page.setViewportSize({ width, height: 768 });
    await page.locator('#request-1005').click({ position: { x: 20, y: 20 } });
    await page.locator('#assignButton').click();
    const schedule = dialog.getByRole('button', { name: 'Schedule Hugo Marsh' });
    const place = await placeOf(schedule);
    // By now a colleague has sent him elsewhere.
    await page.route('**/matches/**', async (route) => {
      // Takes the server's real answer and leaves out Hugo. The route is set after the dialog has
      // offered him, so he is missing just from what is read from then on.
      const { data } = (await (await route.fetch()).json()) as { data: { firstName: string }[] };
      await route.fulfill({ json: { data: data.filter(({ firstName }) => firstName !== 'Hugo') } });
    });
    await press(page, 'mouse', place);
    await expect(dialog.getByText('Not available any more')).toBeVisible();
    await expect(page.getByText('No time any more')).toBeVisible();
    // The notice covers nothing of the dialog.
    const { height } = (await page.locator('vx-notifications').boundingBox())!;
    // The upper edge of the dialog must lie below the height of the notices: with notices 60 high,
    // at more than 60.
    expect((await dialog.locator('.box').boundingBox())!.y).toBeGreaterThan(height);
    await page.waitForTimeout(pause);
    await press(page, 'mouse', place);
    // Whoever has moved up must still be free to be assigned, so the second press has not chosen
    // him.
    await expect(dialog.getByRole('button', { name: 'Schedule Jonas Frey' })).toBeEnabled();
    // Lets the next round find Hugo among the matches again.
    await page.unroute('**/matches/**');
    await dialog.getByRole('button', { name: 'Close' }).click();
  }
  // One entry for each width: the first press of a round sent Hugo, the second sent nobody.
  expect(sent).toEqual(['hugo.marsh@example.org', 'hugo.marsh@example.org']);
});

test('who is refused and presses again at the same spot accepts that offer or none', async ({ page, join }) => {
  const offered = '/user/healthspecialist/requests';
  const colleague = await join('Hugo Marsh', offered);
  // So high that nothing is scrolled.
  await page.setViewportSize({ width: 1440, height: 1400 });
  // Whether an appointment was moved, and something urgent has come in.
  let isChanged = false;
  // Set before signing in, so the first reading passes through it too. Until isChanged is set, the
  // offers are handed on as they came.
  await page.route('**/healthspecialist/opportunities/**', async (route) => {
    const answer = await route.fetch();
    const { data } = (await answer.json()) as { data: ServiceRequest[] };
    const moved = data.find(({ customUniqueRequestId }) => customUniqueRequestId === '1005');
    if (isChanged) {
      if (moved) moved.startDate = inDays(10).toISOString();
      // A copy of the first offer with an id and number of its own, dated today. It needs at least
      // one offer in the answer.
      data.push({ ...data[0]!, id: 'urgent', customUniqueRequestId: '2000', startDate: inDays(0).toISOString() });
    }
    await route.fulfill({ json: { data } });
  });
  await signIn(page, 'Hana Berg', offered);
  const accepted: unknown[] = [];
  page.on('request', (request) => {
    if (!request.url().endsWith('/accept')) return;
    // Noted when sent, whatever the answer, so a press that is held back in the page leaves no
    // entry.
    accepted.push((request.postDataJSON() as { serviceRequest: ServiceRequest }).serviceRequest.customUniqueRequestId);
  });
  const offers = page.getByRole('button', { name: /^Accept/ });
  const accept = (number: number) => page.getByRole('button', { name: `Accept ${number}` });
  // The place is measured once, before the first press. The second goes there after the refusal
  // and the new list have shown, whatever that list has done to the layout.
  const pressAgain = async (button: Locator, refusal: string, news: Locator): Promise<void> => {
    const place = await placeOf(button);
    await press(page, 'mouse', place);
    await expect(page.getByText(refusal)).toBeVisible();
    // Until the list was read again, and any move is over.
    await expect(news).toBeVisible();
    await page.waitForTimeout(1000);
    await press(page, 'mouse', place);
  };

  await expect(accept(1005)).toBeVisible();
  for (const number of [1001, 1002]) {
    await colleague.getByRole('button', { name: `Accept ${number}` }).click();
    // Offer 1001 makes one "Accepted", 1002 makes two. Waiting for it ensures that the colleague
    // has both before they are pressed here.
    await expect(colleague.getByText(`Accepted`, { exact: true })).toHaveCount(number - 1000);
  }
  const place = await accept(1005).boundingBox();
  const gone = page.getByText('No longer offered', { exact: true });
  await pressAgain(accept(1002), 'This service request is no longer offered to you', gone.first());
  // Two, though just 1002 was pressed: the list read again marks 1001 as well. Both keep their
  // room, so 1005 must not have moved.
  await expect(gone).toHaveCount(2);
  expect(await accept(1005).boundingBox()).toEqual(place);

  // Set before the press, so that the list read in answer to it already has the new date and offer
  // 2000.
  isChanged = true;
  const advice = 'Meanwhile the appointment was changed. Accept again if it still suits you.';
  await pressAgain(accept(1005), advice, accept(2000));
  await expect(page.getByText('Accepted', { exact: true })).toBeVisible();
  // Four presses, two requests. The second press on 1002 sent nothing, and neither did the first
  // on 1005, which brought the advice instead.
  expect(accepted).toEqual(['1002', '1005']);
  // Only whoever opens the page anew finds them gone.
  await expect(offers.last()).toHaveAccessibleName('Accept 2000');
  await page.reload();
  // An empty page would also have none of these labels, so the offers must be back before their
  // absence means anything.
  await expect(offers.first()).toBeVisible();
  await expect(page.getByText(/^(Accepted|No longer offered)$/)).toHaveCount(0);
});
