import type { Locator, Page } from '@playwright/test';
import { expect, inDays, start } from '../fixtures.ts';
import { choose, enterTime, findSpecialist, pickDay, userRows } from '../steps.ts';
import { together } from './together.ts';

/** The day of next week, from Sunday. */
function nextWeek(weekday: number): Date {
  return inDays(7 - start.getUTCDay() + weekday);
}

together('the week of a specialist', ['Iris Wolf', 'Iris Wolf'], async (one, other) => {
  const open = async (page: Page, weekday: number): Promise<Locator> => {
    await page.goto('/user/healthspecialist/Availability');
    await page.getByRole('tab', { name: 'Specific day' }).click();
    await choose(page, nextWeek(weekday));
    const day = page.getByRole('switch', { name: 'I am available' });
    await expect(day).toBeChecked();
    return day;
  };
  const save = async (page: Page): Promise<void> => {
    await page.getByRole('button', { name: 'Update' }).click();
    await expect(page.getByText('Availability updated successfully')).toBeVisible();
  };
  const [tuesday, thursday] = [await open(one, 2), await open(other, 4)];
  await tuesday.click();
  await thursday.click();
  await save(one);
  await save(other);
  for (const page of [one, other]) {
    // Not by a reload: a page that stays open shows what was stored elsewhere, too.
    await page.getByRole('tab', { name: 'Weekly hours' }).click();
    for (const [name, isOn] of Object.entries({ Tuesday: false, Wednesday: true, Thursday: false })) {
      await expect(page.getByRole('group', { name }).getByRole('switch')).toBeChecked({ checked: isOn });
    }
  }

  const wednesday = [one, other].map((page) => page.getByRole('group', { name: 'Wednesday' }));
  await wednesday[0]!.getByRole('switch').click();
  await enterTime(wednesday[1]!.locator('vx-timepicker').last(), '12', 'PM');
  await save(one);
  await other.getByRole('button', { name: 'Update' }).click();
  await expect(other.getByText(/^Meanwhile the availability on [\d/]+ was removed\.$/)).toBeVisible();
  await expect(other.getByText('Availability updated successfully')).toHaveCount(0);
  await save(other);
  await expect(wednesday[1]!.getByRole('switch')).toBeChecked();
  await expect(other.getByText('Changed elsewhere')).toHaveCount(0);
});

async function edit(page: Page, name: string): Promise<void> {
  await findSpecialist(page, name);
  await page.locator('#iconEdit').click();
}

async function update(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Update' }).click();
  await expect(page.getByText('Details are updated successfully')).toBeVisible();
}

together('a user', ['Ada Quinn', 'Leo Brandt'], async (one, other) => {
  const details = (page: Page): Locator => page.locator('app-edit-view-user-details');
  const add = async (page: Page, tag: string, credential: string): Promise<void> => {
    await edit(page, 'hugo');
    await details(page).getByRole('combobox', { name: 'Type to filter tags' }).pressSequentially(tag);
    await page.keyboard.press('ArrowDown');
    await page.keyboard.press('Enter');
    await expect(details(page).getByText(tag, { exact: true }).first()).toBeVisible();
    await page.locator('#addCredential').click();
    const dialog = page.getByRole('dialog', { name: 'Add/Edit Credential' });
    await dialog.getByRole('textbox', { name: 'Credential Name' }).fill(credential);
    await dialog.getByRole('textbox', { name: 'Credential ID' }).fill(credential.slice(0, 3));
    await dialog.getByRole('textbox', { name: 'Issuing Organisation' }).fill('Medical Board');
    await dialog.locator('#expiryCheckbox').click();
    await pickDay(dialog.locator('#issuedate'), -1);
    await dialog.getByRole('button', { name: 'Save' }).click();
  };
  await Promise.all([add(one, 'Weekend', 'Radiation safety'), add(other, 'Night shift', 'First aid')]);
  await update(one);
  await update(other);
  for (const text of ['Weekend', 'Night shift', 'Radiation safety', 'First aid']) {
    await expect(details(other).getByText(text).first()).toBeAttached();
  }
  // The list of the one is older than what the other has saved.
  await one.locator(userRows).click();
  await expect(details(one).getByText('Night shift').first()).toBeAttached();

  for (const page of [one, other]) await edit(page, 'hugo');
  const lastName = (page: Page): Locator => page.locator('#last-name-edit-id').getByRole('textbox');
  await lastName(one).fill('Marshall');
  await lastName(other).fill('Marshlee');
  await update(one);
  await other.getByRole('button', { name: 'Update' }).click();
  await expect(other.getByText('Meanwhile the last name was changed to Marshall.').first()).toBeVisible();
  await expect(other.locator('vx-table-row:not([slot])').first()).toContainText('Hugo Marshall');
  await update(other);
  await expect(other.locator('vx-table-row:not([slot])').first()).toContainText('Hugo Marshlee');

  await edit(other, 'hugo');
  await lastName(other).fill('Marsh');
  await findSpecialist(one, 'hugo');
  await one.locator(userRows).hover();
  await one.getByRole('button', { name: 'Delete Hugo Marshlee' }).click();
  await one.getByRole('dialog', { name: 'Delete' }).getByRole('button', { name: 'Yes' }).click();
  await expect(one.getByText('Health Specialist deleted successfully')).toBeVisible();
  await other.getByRole('button', { name: 'Update' }).click();
  const gone = other.getByText('This has been deleted meanwhile. What you have typed can still be copied.');
  await expect(gone).toBeVisible();
  await expect(other.getByText('No Health Specialists!')).toBeVisible();
  await expect(lastName(other)).toHaveValue('Marsh');
  await details(other).getByRole('button', { name: 'Cancel' }).click();
  await other.getByRole('dialog', { name: 'Warning' }).getByRole('button', { name: 'Ok' }).click();
  await expect(details(other).getByText('No health specialist selected.')).toBeVisible();
  await expect(gone).toBeHidden();
});

together('a profile, with its owner', ['Hugo Marsh', 'Ada Quinn'], async (owner, administrator) => {
  const begin = async (): Promise<void> => {
    await owner.goto('/user/healthspecialist/edit');
    await owner.getByRole('button', { name: 'Edit' }).click();
    await edit(administrator, 'hugo');
  };
  const text = (page: Page, name: string): Locator => page.getByRole('textbox', { name, exact: true });
  await begin();
  await text(owner, 'First name').fill('Hugh');
  await text(administrator, 'Last Name').fill('Marshall');
  await update(administrator);
  await update(owner);
  await expect(owner.locator('#firstName')).toHaveAttribute('value', 'Hugh');
  await expect(owner.locator('#lastName')).toHaveAttribute('value', 'Marshall');

  await begin();
  await text(administrator, 'Telephone').fill('5550111');
  await text(owner, 'Contact Number').fill('5550222');
  await update(administrator);
  await owner.getByRole('button', { name: 'Update' }).click();
  await expect(owner.getByText('Meanwhile the contact number was changed to 5550111.').first()).toBeVisible();
  await update(owner);
  await expect(owner.locator('#contactNumber')).toHaveAttribute('value', '5550222');
});

together('an organization', ['Ada Quinn', 'Leo Brandt'], async (one, other) => {
  const begin = async (page: Page): Promise<void> => {
    await page.goto('/user/administrator/manageprocess/manageVendorOrganization');
    await page.getByRole('button', { name: 'Edit' }).click();
  };
  const text = (page: Page, name: string): Locator => page.getByRole('textbox', { name });
  const save = async (page: Page): Promise<void> => {
    await page.locator('#save-form-btn').click();
    await expect(page.getByText('vendor organization updated')).toBeVisible();
    await expect(page.locator('#save-form-btn')).toHaveCount(0);
  };
  for (const page of [one, other]) await begin(page);
  await text(one, 'Vendor Organization Name').fill('Northfield Clinics');
  await text(other, 'Contact no.').fill('5550333');
  await save(one);
  await save(other);
  await expect(other.locator('#vendorOrganisationName-edit-id')).toHaveAttribute('value', 'Northfield Clinics');

  // Both have opened the settings of new users, and each turns another switch.
  const dialog = (page: Page): Locator =>
    page.getByRole('dialog', { name: 'Set Default notifications of new onboarded users' });
  const toggles = [one, other].map((page, index) =>
    dialog(page)
      .getByRole('switch', { name: /: Email$/ })
      .nth(index),
  );
  for (const page of [one, other]) {
    await page.reload();
    await page.getByRole('button', { name: 'Configure default notification' }).click();
  }
  const were = await Promise.all(toggles.map((toggle) => toggle.isChecked()));
  for (const toggle of toggles) await toggle.click();
  for (const page of [one, other]) {
    await dialog(page).getByRole('button', { name: 'Save' }).click();
    await expect(dialog(page)).toBeHidden();
  }
  await other.getByRole('button', { name: 'Configure default notification' }).click();
  for (const [index, wasOn] of were.entries()) {
    const toggle = dialog(other)
      .getByRole('switch', { name: /: Email$/ })
      .nth(index);
    await expect(toggle).toBeChecked({ checked: !wasOn });
  }

  for (const page of [one, other]) await begin(page);
  await text(one, 'Vendor Organization Name').fill('North');
  await text(other, 'Vendor Organization Name').fill('Northfield');
  await save(one);
  await other.locator('#save-form-btn').click();
  await expect(other.getByText(/was changed to North\.$/).first()).toBeVisible();
  await save(other);
});
