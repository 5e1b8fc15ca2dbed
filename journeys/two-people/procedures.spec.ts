import type { Page } from '@playwright/test';
import { expect } from '../fixtures.ts';
import { together } from './together.ts';

const duration = (page: Page) => page.getByRole('textbox', { name: 'Duration' });
const update = (page: Page) => page.getByRole('button', { name: 'Update', exact: true }).click();

async function openPage(page: Page): Promise<void> {
  await page.goto('/user/administrator/manageprocess/procedures');
  await page.getByRole('button', { name: 'Archive scan', exact: true }).click();
}

async function edit(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Edit Archive scan' }).click();
  await expect(duration(page)).toBeEnabled();
}

async function saved(page: Page): Promise<void> {
  await expect(page.getByText('Procedure updated successfully')).toBeVisible();
  await page.getByRole('button', { name: 'Ok' }).click();
}

together('a procedure', ['Ada Quinn', 'Leo Brandt'], async (one, other) => {
  await Promise.all([one, other].map(openPage));
  await edit(one);
  await duration(one).fill('77');
  await update(one);
  await saved(one);
  await edit(other);
  await edit(one);
  await duration(one).fill('78');
  await update(one);
  await saved(one);
  await other.getByRole('textbox', { name: 'Description' }).fill('Old pictures');
  await update(other);
  await saved(other);

  await Promise.all([one, other].map(openPage));
  await Promise.all([one, other].map(edit));
  await expect(duration(one)).toHaveValue('78');
  await expect(one.getByRole('textbox', { name: 'Description' })).toHaveValue('Old pictures');
  await duration(one).fill('30');
  await update(one);
  await saved(one);
  await duration(other).fill('40');
  await update(other);
  await expect(other.locator('#duration')).toHaveAttribute(
    'error-message',
    'Meanwhile the duration was changed to 30.',
  );
  await update(other);
  await saved(other);

  await other.getByRole('button', { name: 'Add procedure to Archive scan' }).click();
  await other.getByRole('textbox', { name: 'Procedure Name' }).fill('Old scan');
  await duration(other).fill('5');
  await one.getByRole('button', { name: 'Delete Archive scan' }).click();
  await one.getByRole('button', { name: 'Yes' }).click();
  await expect(one.getByText('Procedure deleted successfully')).toBeVisible();
  await other.getByRole('button', { name: 'Save' }).click();
  await expect(other.getByText('The procedure above it does not exist any more')).toBeVisible();
  // What was typed can still be copied, and the list is right.
  await expect(other.getByRole('textbox', { name: 'Procedure Name' })).toHaveValue('Old scan');
  await expect(other.locator('#procedure-archive-scan')).toHaveCount(0);
});
