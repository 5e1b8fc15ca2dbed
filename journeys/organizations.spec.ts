import { accessibilityFaults, expect, signIn, test } from './fixtures.ts';

test('a support administrator enters organizations by their cards, and completes a new one', async ({ page }) => {
  await signIn(page, 'Sam Holt');
  await expect(page).toHaveURL('/user/supportadmin/dashboard');
  expect(await accessibilityFaults(page)).toEqual([]);
  await page.getByRole('button', { name: 'Westbridge Programs' }).press('Enter');
  await expect(page).toHaveURL('/user/supportadmin/preorders');
  await page.getByRole('tab', { name: 'Dashboard' }).click();

  await page.getByRole('button', { name: 'Eastgate' }).click();
  await expect(page).toHaveURL('/enroll/vendororganization');
  const save = page.getByRole('button', { name: 'Save' });
  for (const [name, text] of [
    ['Address Line 1', '1 Gate Road'],
    ['City', 'Ulm'],
    ['State/Province/Region', 'Swabia'],
    ['Postal code', '89073'],
  ] as const) {
    await page.getByRole('textbox', { name }).fill(text);
  }
  await expect(save).toBeDisabled();
  await page.locator('#country-edit-id').click();
  await page.getByRole('option', { name: 'Germany' }).click();
  expect(await accessibilityFaults(page)).toEqual([]);
  await save.click();
  await expect(page).toHaveURL('/user/supportadmin/dashboard');

  // It is complete now, and opens like the others.
  await page.getByRole('button', { name: 'Eastgate' }).click();
  await expect(page).toHaveURL('/user/supportadmin/serviceRequest/list');
});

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
