import type { Page } from '@playwright/test';
import type { NewServiceRequestFormData, ServiceRequestCreateRecord } from '../src/core/records/service-requests.ts';
import { expect, signIn, test } from './fixtures.ts';

/* Services hold records that are older than some of their members, or that hold others than today's. */

const lacking = ['orderFormConfig', 'parentHierarchy', 'isEditable', 'isRequired', 'lastModified', 'description'];

/** Makes a member of an answer what it is in an old record. Null stands for all that is missing. */
function old(this: Record<string, unknown>, name: string, value: unknown): unknown {
  if (lacking.includes(name) || (name === 'duration' && 'preSteps' in this)) return null;
  if (name === 'address' && 'timeZoneInfo' in this) return undefined;
  if (name === 'name' && value === 'Stretcher') return null;
  if (name === 'procedures' && this['name'] === 'Imaging on call') return null;
  if (name === 'services') return String(value);
  if (name === 'requesterDetails') return { ...(value as object), firstName: null, lastName: null };
  if (name === 'age') return { ...(value as object), isActive: true, isPrefilled: true, value: 42 };
  return value;
}

async function signInToOldRecords(page: Page, name: string, address: string): Promise<string[]> {
  const errors: string[] = [];
  page.on('pageerror', ({ message }) => errors.push(message));
  await page.route(/\/api\/(?!assets)/, async (route) => {
    const response = await route.fetch();
    const text = await response.text();
    const isRecord = text.startsWith('{') && route.request().method() === 'GET';
    await route.fulfill({ response, body: isRecord ? JSON.stringify(JSON.parse(text, old)) : text });
  });
  await signIn(page, name, address);
  return errors;
}

test('an administrator opens every kind of record that is old', async ({ page }) => {
  const area = '/user/administrator/';
  const errors = await signInToOldRecords(page, 'Ada Quinn', `${area}serviceRequest/list`);
  await page.locator('vx-table-row', { hasText: 'Ultrasound Heart' }).first().click();
  await expect(page.getByRole('heading', { name: 'Appointment Details' })).toBeVisible();
  await expect(page.getByText(/undefined|null/)).toHaveCount(0);
  await page.getByRole('button', { name: 'Assign' }).click();
  await expect(page.getByText('Hugo Marsh').first()).toBeVisible();

  await page.goto(`${area}manageprocess/tags`);
  await expect(page.getByRole('button', { name: 'Delete Infection control' })).toBeAttached();
  await page.goto(`${area}manageprocess/manageusers`);
  await page.getByRole('radio', { name: 'Health Specialist' }).click();
  await page.locator('vx-table-row', { hasText: 'Hana Berg' }).click();
  await expect(page.locator('app-procedure-accordion').first()).toBeVisible();
  await page.goto(`${area}manageprocess/orderforms`);
  await page.getByRole('listbox', { name: 'Order forms' }).getByText('Imaging on call').click();
  await expect(page.getByText('No procedures linked')).toBeVisible();
  await expect(page.getByText('Custom Fields')).toBeVisible();
  expect(errors).toEqual([]);
});

test('a requester orders by an old form, and reads an old order', async ({ page }) => {
  const errors = await signInToOldRecords(page, 'Rita Song', '/user/requester/createorder');
  const forms = page.getByRole('listbox', { name: 'Order forms' });
  await forms.getByText('Imaging on call').click();
  await expect(page.getByText('No procedures linked')).toBeVisible();
  await forms.getByText('Endocrinology ward').click();
  await page.getByRole('checkbox', { name: 'X-Ray Hand' }).last().click();
  const order = page.waitForRequest((request) => /\/api\/servicerequest$/.test(request.url()));
  const create = page.getByRole('button', { name: 'Create', exact: true });
  // The form asks for no date. But half a one is not left out.
  const date = page.locator('#appointmentDetail_startDate_0');
  await date.click();
  await page.keyboard.type('2/15');
  await create.click();
  await expect(date).toBeFocused();
  await page.keyboard.press('Backspace');
  await create.click();
  const { FormData } = (await order).postDataJSON() as ServiceRequestCreateRecord;
  expect((JSON.parse(FormData) as NewServiceRequestFormData).patientInformation).toMatchObject({ age: 42 });

  await page.goto('/user/requester/order/request-1001');
  await expect(page.getByRole('textbox', { name: 'Service Type' })).toHaveValue('Ultrasound Heart');
  expect(errors).toEqual([]);
});

test('a specialist accepts an old request on a phone, and reads it in full', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  const errors = await signInToOldRecords(page, 'Hana Berg', '/user/healthspecialist/requests');
  const offers = page.locator('app-request-card');
  await expect(offers.nth(1)).toBeVisible();
  // The list is drawn in parts.
  const title = await page.getByRole('heading', { name: /^REQUESTS/ }).innerText();
  await expect(offers.getByRole('button', { name: /^Accept/ })).toHaveCount(Number(/\d+/.exec(title)));
  await page.goto('/user/healthspecialist/appointments');
  await page.getByRole('listitem', { name: '1014 · CT Chest' }).getByRole('button', { name: 'More' }).click();
  await page.locator(`vx-menu-item[label='View Details']:visible`).click();
  await expect(page.getByRole('button', { name: 'Update status' })).toBeVisible();
  expect(errors).toEqual([]);
});
