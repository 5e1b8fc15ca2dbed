import { expect, test } from './fixtures.ts';

test('the first page offers to sign in', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
});
