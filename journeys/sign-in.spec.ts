import { AxeBuilder } from '@axe-core/playwright';
import { expect, signIn, test } from './fixtures.ts';

test('a person signs in, stays signed in over a reload, and signs out', async ({ page }) => {
  await signIn(page, 'Ada Quinn');
  await expect(page).toHaveURL('/user/administrator/serviceRequest/list');

  // The login page knows a signed-in user and leads home.
  await page.goto('/');
  await expect(page).toHaveURL('/user/administrator/serviceRequest/list');

  await page.getByRole('button', { name: 'Logout' }).click();
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
  await page.reload();
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
});

test('whoever cancels the sign-in comes back and reads why', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Login' }).click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByText('The sign-in was cancelled')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Login' })).toBeVisible();
});

test('the keyboard alone is enough to pick a person, under the other name of this machine too', async ({
  page,
  origin,
}) => {
  const address = origin.replace('localhost', '127.0.0.1');
  await page.goto(address);
  await page.getByRole('button', { name: 'Login' }).click();
  await expect(page.getByRole('searchbox')).toBeFocused();
  expect((await new AxeBuilder({ page }).analyze()).violations).toEqual([]);

  await page.keyboard.type('requester southbank');
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(`${address}/user/requester/orders`);
});
