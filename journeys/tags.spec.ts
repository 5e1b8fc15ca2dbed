import { accessibilityFaults, expect, hold, signIn, test } from './fixtures.ts';

const tags = '/user/administrator/manageprocess/tags';

test('an administrator keeps the tags of the organization', async ({ page }) => {
  await signIn(page, 'Ada Quinn', tags);
  const name = page.getByRole('textbox', { name: 'Enter the tag name' });
  const description = page.getByRole('textbox', { name: 'Enter the tag description' });
  const add = page.getByRole('button', { name: 'Add', exact: true });
  const recent = page.locator('app-recent-tags');
  const list = page.locator('app-list-tags');
  await expect(list.getByRole('heading', { name: 'All Tags (8)' })).toBeVisible();
  expect(await accessibilityFaults(page)).toEqual([]);

  await name.fill('ICU');
  await expect(page.getByText('Enter valid tag name: 4 to 50 letters')).toBeVisible();
  await name.fill('home VISIT');
  await add.click();
  await expect(page.getByText('This tag name already exists')).toBeVisible();

  // What was typed for a refused tag is not lost.
  await page.route('**/tagmanagement/api/tag', (route) =>
    route.request().method() === 'POST'
      ? route.fulfill({ status: 400, json: { errorMessage: 'No more tags' } })
      : route.continue(),
  );
  await name.fill('Dogs #1');
  await description.fill('Bring treats');
  await page.getByText('This is a mandatory tag').click();
  await add.click();
  await expect(page.getByText('No more tags')).toBeVisible();
  await expect(name).toHaveValue('Dogs #1');
  await expect(description).toHaveValue('Bring treats');
  await page.unroute('**/tagmanagement/api/tag');

  const answer = await hold(page, '**/tagmanagement/api/tag');
  await add.click();
  await expect(page.locator('app-createtags vx-spinner')).toBeVisible();
  await expect(name).toHaveValue('Dogs #1');
  answer();
  await expect(page.getByText('Tag created successfully')).toBeVisible();
  await expect(add).not.toHaveAttribute('reason');
  await expect(page.locator('app-createtags')).toBeFocused();
  await expect(name).toHaveValue('');
  await expect(add).toBeDisabled();
  await expect(list.getByRole('heading', { name: 'All Tags (9)' })).toBeVisible();
  await expect(recent.locator('vx-tag').first()).toHaveAttribute('label', 'Dogs #1');
  await recent.getByText('Dogs #1').hover({ force: true });
  await expect(page.getByText('Bring treats')).toBeVisible();

  await name.fill('dogs #1');
  await name.press('Enter');
  await expect(page.getByText('This tag name already exists')).toBeVisible();
  await list.getByRole('searchbox').fill('DOG #2');
  await expect(list.getByText('No tags found.')).toBeVisible();
  await expect(list.locator('app-result-count')).toHaveText('0 results for DOG #2');
  await list.getByRole('searchbox').fill('DOG');
  await expect(list.locator('app-result-count')).toHaveText('1 result for DOG');
  await expect(list.locator('vx-menu-item')).toHaveCount(1);
  await list.getByRole('button', { name: 'Delete Dogs #1' }).click();
  await expect(page.getByText('Are you sure to delete tag Dogs #1 ?')).toBeVisible();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(page.getByText('Tag deleted successfully')).toBeVisible();
  await expect(list.locator('vx-menu-item')).toHaveCount(8);
  await expect(page.getByText('This tag name already exists')).toBeHidden();
  await expect(list.locator('[id="Home visit"]')).toBeFocused();
});

test('tags that cannot be read leave an error page', async ({ page }) => {
  await page.route('**/tagmanagement/api/tag', (route) => route.fulfill({ status: 500 }));
  await signIn(page, 'Ada Quinn', tags);
  await expect(page.getByText('An error occurred, please try again later')).toBeVisible();
  await expect(page.getByText('We are experiencing difficulty')).toBeVisible();
});
