import { expect, signIn, test } from './fixtures.ts';

test('what new users are told is saved beside a profile that is being edited', async ({ page }) => {
  await signIn(page, 'Ada Quinn', '/user/administrator/manageprocess/manageVendorOrganization');
  const city = page.locator('#city-edit-id');
  const opener = page.getByRole('button', { name: 'Configure default notification' });
  const dialog = page.getByRole('dialog', { name: 'Set Default notifications of new onboarded users' });
  const toggle = dialog.getByRole('switch', { name: 'Service request accepted: Email' });

  await page.getByRole('button', { name: 'Edit' }).click();
  await city.getByRole('textbox').fill('Bo');
  await opener.click();
  await toggle.click();
  await dialog.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('vendor organization updated')).toBeVisible();
  await expect(dialog).toBeHidden();
  await expect(city).toHaveAttribute('value', 'Bo');

  await page.reload();
  await expect(city).toHaveAttribute('value', 'Berlin');
  await opener.click();
  await expect(toggle).not.toBeChecked();
});
