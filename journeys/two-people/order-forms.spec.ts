import type { Page } from '@playwright/test';
import { expect } from '../fixtures.ts';
import { together } from './together.ts';

const list = (page: Page) => page.getByRole('listbox', { name: 'Order forms' });
const name = (page: Page) => page.locator('#formName');
const save = (page: Page) => page.locator('app-record-foot').getByRole('button', { name: 'Save' }).click();

async function openPage(page: Page): Promise<void> {
  await page.goto('/user/administrator/manageprocess/orderforms');
  await expect(list(page).getByText('Urgent imaging')).toBeVisible();
}

async function choose(page: Page, row: string): Promise<void> {
  await list(page).getByText(row).click();
  await expect(page.locator('app-previeworderform .form:not([inert])')).toBeVisible();
  await expect(name(page)).toHaveAttribute('value', row);
}

/** Ticks "Required" of a field of the patient. */
async function require(page: Page, field: string): Promise<void> {
  await page.getByRole('button', { name: 'Manage the fields of Patient Information' }).click();
  await page.getByRole('checkbox', { name: `${field}: Required`, exact: true }).click();
  await page.locator('#saveButton').click();
}

async function add(page: Page, requester: string): Promise<void> {
  const address = `${requester.toLowerCase().replace(' ', '.')}@example.org`;
  await page.locator('#searchID input').pressSequentially(address.slice(0, 6));
  await page.locator('#searchID').getByRole('option', { name: address }).click();
}

async function saved(page: Page): Promise<void> {
  await expect(page.getByText('Order form updated successfully')).toBeVisible();
  await page.getByRole('button', { name: 'Ok' }).click();
}

together('an order form', ['Ada Quinn', 'Leo Brandt'], async (one, other) => {
  await Promise.all([one, other].map(openPage));
  await Promise.all([one, other].map((page) => choose(page, 'Urgent imaging')));
  await name(one).getByRole('textbox').fill('Imaging today');
  await require(one, 'Age');
  await add(one, 'Zoe Hart');
  await one.getByRole('button', { name: 'Remove', exact: true }).first().click();
  await save(one);
  await saved(one);
  await require(other, 'Weight');
  await add(other, 'Emma Frost');
  await save(other);
  await saved(other);

  // Its list is older than what the other one has saved.
  await choose(one, 'Imaging today');
  await expect(one.getByText('Associated users (4)')).toBeVisible();
  await expect(one.locator('#searchTxt0')).toHaveAttribute('value', 'Leo Brandt');
  for (const field of ['age', 'weight']) {
    await expect(one.locator(`#patientInformation-${field}`)).toHaveAttribute('mandatory');
  }

  await choose(other, 'Imaging today');
  await name(one).getByRole('textbox').fill('Imaging by day');
  await save(one);
  await saved(one);
  await name(other).getByRole('textbox').fill('Imaging by night');
  await save(other);
  await expect(name(other)).toHaveAttribute('error-message', 'Meanwhile the name was changed to Imaging by day.');
  await expect(list(other).getByText('Imaging by day')).toBeVisible();
  await save(other);
  await saved(other);
  await expect(list(other).getByText('Imaging by night')).toBeVisible();
});

together('the place of an order form', ['Ada Quinn', 'Leo Brandt'], async (one, other) => {
  const zone = (page: Page, offset: string) => page.getByText(`Facility Time Zone: (UTC${offset})`).first();
  const address = (page: Page) => page.locator('#orderingFacility-address');
  const typed = 'Platz 1, back entrance, Berlin';
  await Promise.all([one, other].map(openPage));
  await Promise.all([one, other].map((page) => choose(page, 'Urgent imaging')));
  const place = one.getByRole('searchbox', { name: 'Search for Location' });
  // The map writes it there once it is drawn.
  await expect(place).toHaveValue(/Lindenstrasse/);
  await place.fill('');
  await place.pressSequentially('quay');
  await one.locator('#locationMenu').getByText('Thames Surgery').click();
  await expect(zone(one, '+00:00')).toBeVisible();
  await save(one);
  await saved(one);

  await address(other).getByRole('textbox').fill(typed);
  await save(other);
  await expect(other.getByText('place of the facility was changed')).toBeVisible();
  await save(other);
  await saved(other);
  await one.reload();
  await choose(one, 'Urgent imaging');
  await expect(address(one)).toHaveAttribute('value', typed);
  await expect(zone(one, '+01:00')).toBeVisible();
});

together('a tag that an order form names', ['Ada Quinn', 'Leo Brandt'], async (one, other) => {
  await openPage(one);
  await choose(one, 'Urgent imaging');
  await one.getByRole('combobox', { name: 'Type to filter tags' }).pressSequentially('Weekend');
  await one.keyboard.press('ArrowDown');
  await one.keyboard.press('Enter');
  const tag = one.locator('app-tag-chip', { hasText: 'Weekend' });
  await expect(tag).toBeVisible();
  await other.goto('/user/administrator/manageprocess/tags');
  await other.getByRole('button', { name: 'Delete Weekend' }).click();
  await other.getByRole('button', { name: 'Yes' }).click();
  await expect(other.getByText('Tag deleted successfully')).toBeVisible();
  await save(one);
  await expect(one.getByText('Weekend can no longer be chosen.')).toBeVisible();
  await tag.getByRole('button').click();
  await name(one).getByRole('textbox').fill('Imaging today');
  await save(one);
  await saved(one);
});
