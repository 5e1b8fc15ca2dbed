import type { Page } from '@playwright/test';
import { expect, messagesTo } from '../fixtures.ts';
import { together } from './together.ts';

async function edit(page: Page, customer: string): Promise<void> {
  await page.locator('app-preorder-form-list-view vx-table-row').filter({ hasText: customer }).click();
  await page.locator('#editPreorder').click();
  await expect(page.locator('#updatePreorder')).toBeVisible();
}

async function confirm(page: Page): Promise<void> {
  await page.locator('#status').click();
  await page.locator('#status').getByRole('option', { name: 'Confirmed' }).click();
}

async function notify(page: Page, from: string): Promise<void> {
  await page.locator('#updatePreorder').click();
  await expect(page.getByText(`You are changing status from ${from} to Confirmed.`)).toBeVisible();
  await page.getByRole('button', { name: 'Update and Notify' }).click();
}

async function saved(page: Page, text: string): Promise<void> {
  await expect(page.getByText(text)).toBeVisible();
  await page.getByRole('button', { name: 'Ok' }).click();
}

/** For when a customer was told of a confirmed appointment. */
async function confirmations(page: Page, customer: string): Promise<string[]> {
  const to = `${customer.toLowerCase().replace(' ', '.')}@example.net`;
  return (await messagesTo(page, to)).flatMap(({ text }) => /(\S+ [AP]M) at .* is confirmed/.exec(text)?.[1] ?? []);
}

async function writeNote(page: Page, text: string): Promise<void> {
  await page.locator('#notes-section').click();
  await page.getByRole('textbox', { name: 'Please type here...' }).fill(text);
}

async function openForm(page: Page, program: string): Promise<void> {
  await page.goto('/user/administrator/manageprocess/ovelPreorderForms');
  await page.getByText(program).click();
  await expect(page.locator('app-preview-ovel-orders-form:not([inert])')).toBeVisible();
}

async function saveForm(page: Page): Promise<void> {
  await page.locator('#savePreorderForm').click();
}

const updated = 'Preorder form successfully updated.';

together('a pre-order and its customer', ['Olga Reed', 'Tom Ives'], async (one, other) => {
  await edit(one, 'Noah Banks');
  await confirm(one);
  await one.locator('#startTimeElement').getByRole('textbox').first().click();
  await one.keyboard.type('1100AM');
  await one.keyboard.press('Tab');
  await expect(one.locator('#startTimeElement')).toHaveJSProperty('val', '11:00:AM');

  await other.goto('/outside/mailbox?to=noah.banks@example.net');
  await other.getByRole('link', { name: /ovelappointment/ }).click();
  await other.getByText('02:00 PM - 02:30 PM').click();
  await other.locator('#submitAppointment').click();
  await expect(other.getByText('Submission Successful')).toBeVisible();

  await notify(one, 'Created');
  await expect(one.locator('#startTimeElement')).toHaveAttribute(
    'error-message',
    'Meanwhile the start time was changed to 02:00 PM.',
  );
  expect(await confirmations(one, 'Noah Banks')).toEqual([]);
  // The question is asked anew, as it was about something else.
  await expect(one.getByText('You are changing status from Submitted to Confirmed.')).toBeVisible();
  await one.getByRole('button', { name: 'Update and Notify' }).click();
  await saved(one, 'Preorder successfully updated.');
  expect(await confirmations(one, 'Noah Banks')).toEqual(['11:00 AM']);
});

together('a pre-order', ['Olga Reed', 'Tom Ives'], async (one, other) => {
  await Promise.all([one, other].map((page) => edit(page, 'Owen Diaz')));
  await Promise.all([one, other].map(confirm));
  await notify(one, 'Submitted');
  await saved(one, 'Preorder successfully updated.');
  await notify(other, 'Submitted');
  await expect(other.getByText('Meanwhile the status was changed to Confirmed.').first()).toBeVisible();
  await other.getByRole('button', { name: 'Close' }).first().click();
  // The customer knows already, and nothing is left to save.
  await expect(other.locator('#editPreorder')).toBeVisible();
  expect(await confirmations(one, 'Owen Diaz')).toHaveLength(1);

  await writeNote(one, 'Rang twice');
  await writeNote(other, 'Sent a letter');
  for (const page of [one, other]) {
    await page.locator('#saveNotes').click();
    await saved(page, 'Notes are added successfully.');
  }
  await expect(other.locator('#notes-section')).toHaveText(/Notes \(4\)/);
});

together('a form of pre-orders', ['Olga Reed', 'Tom Ives'], async (one, other) => {
  await Promise.all([one, other].map((page) => openForm(page, 'Heart Check')));
  for (const day of ['Tue', 'Sat']) await one.getByRole('button', { name: day }).click();
  await saveForm(one);
  await expect(one.getByText(updated)).toBeVisible();
  await other.getByRole('button', { name: 'Thu' }).click();
  await saveForm(other);
  await expect(other.getByText(updated)).toBeVisible();

  await Promise.all([one, other].map((page) => openForm(page, 'Heart Check')));
  const days = one.getByRole('group', { name: 'Available Days' });
  await expect(days.locator('[aria-pressed="true"]')).toHaveText(['Mon', 'Wed', 'Fri', 'Sat']);
  const text = (page: Page) => page.getByRole('textbox', { name: 'Program Description' });
  await text(one).fill('With a talk');
  await one.getByRole('textbox', { name: 'Program Name' }).fill('Heart Talk');
  await saveForm(one);
  await expect(one.getByText(updated)).toBeVisible();
  await text(other).fill('Without a talk');
  await saveForm(other);
  await expect(other.locator('#programDescription')).toHaveAttribute(
    'error-message',
    'Meanwhile the program description was changed to With a talk.',
  );
  await expect(other.getByRole('listbox', { name: 'Updated', exact: true }).getByText('Heart Talk')).toBeVisible();
  await saveForm(other);
  await expect(other.getByText(updated)).toBeVisible();
});
