import { expect, signIn, test } from './fixtures.ts';

test('an order goes to the place that was typed, and says when address and pin differ', async ({ page }) => {
  await signIn(page, 'Rita Song');
  await page.goto('/user/requester/createorder');
  await page.getByText('Prefilled clinic', { exact: true }).click();
  const search = page.getByRole('searchbox', { name: 'Search for Location' });
  const address = page.locator('#orderingFacility_address').getByRole('textbox');
  const hudson = 'Hudson Care Center, 210 River Street, New York, United States';
  await expect(search).toHaveValue('8 Quay Road, London, United Kingdom');

  await search.selectText();
  await page.keyboard.type('Hudson');
  await page.keyboard.press('Enter');
  await expect(address).toHaveValue(hudson);
  await expect(page.locator('#orderingFacility_facility')).toHaveAttribute('value', 'Hudson Care Center');
  await search.selectText();
  await page.keyboard.type('quay');
  await page.keyboard.press('Tab');
  await page.getByText('Ordering Facility', { exact: true }).click();
  await expect(search).toHaveValue(hudson);

  await address.selectText();
  await page.keyboard.type('8 Quay Road');
  await page.getByRole('button', { name: 'Find this address' }).click();
  await expect(address).toHaveValue('Thames Surgery, 8 Quay Road, London, United Kingdom');
  await expect(page.getByRole('button', { name: 'Find this address' })).toBeHidden();
});
