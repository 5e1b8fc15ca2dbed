import { html } from 'lit';
import { page } from 'vitest/browser';
import { draw, heard, settled } from '../../foundation/testing';
import type { VxAccessBar } from './vx-access-bar';
import './vx-access-bar';
import '../tabs/vx-tabs';
import '../user-identifier/vx-user-identifier';

const content = html`
  <vx-tabs slot="tabs"><vx-tab-item label="Users" active></vx-tab-item></vx-tabs>
  <vx-icon slot="functions" button icon="help"></vx-icon>
  <vx-user-identifier slot="user" name="Maren Holt"></vx-user-identifier>
  <vx-icon slot="left" button icon="menu"></vx-icon>
`;

async function resize(bar: VxAccessBar, width: number): Promise<void> {
  const told = new Promise((resolve) => window.addEventListener('resize', resolve, { once: true }));
  await page.viewport(width, 900);
  await told;
  await settled(bar);
}

const part = (bar: VxAccessBar, selector: string) => bar.shadowRoot!.querySelector<HTMLElement>(selector);

afterEach(() => page.viewport(1440, 900));

describe('vx-access-bar', () => {
  it('follows the width of the window, and so does its strip of tabs', async () => {
    const bar = await draw<VxAccessBar>(html`<vx-access-bar label="Orvanta">${content}</vx-access-bar>`);
    const strip = bar.querySelector('vx-tabs')!;
    const seen: unknown[] = [];
    for (const width of [1025, 1024, 768, 767, 1440]) {
      await resize(bar, width);
      const shown = [...bar.children].filter((child) => child.checkVisibility()).length;
      seen.push([width, bar.mobile, strip.collapsed, bar.offsetHeight, shown]);
    }
    expect(seen).toEqual([
      [1025, false, false, 72, 3],
      [1024, false, true, 72, 3],
      [768, false, true, 72, 3],
      [767, true, true, 56, 1],
      [1440, false, false, 72, 3],
    ]);
    strip.fixed = true;
    await resize(bar, 900);
    expect(strip.collapsed).toBe(false);
  });

  it('stays mobile when it was made so', async () => {
    const bar = await draw<VxAccessBar>(html`<vx-access-bar mobile></vx-access-bar>`);
    await resize(bar, 1200);
    await resize(bar, 1300);
    expect(bar.mobile).toBe(true);
  });

  it('shows long titles of phones whole, and puts short ones in the middle', async () => {
    await page.viewport(390, 844);
    const bar = await draw<VxAccessBar>(
      html`<vx-access-bar mobile>
        <vx-icon slot="left" button icon="arrow-left"></vx-icon>
        <vx-icon slot="right" button icon="reset"></vx-icon>
        <vx-icon slot="right" button icon="settings"></vx-icon>
      </vx-access-bar>`,
    );
    const [back, reset] = [...bar.children].map((icon) => icon.getBoundingClientRect());
    for (const title of ['SETTINGS', 'CONFIGURE REMINDERS', 'MANAGE VENDOR ORGANIZATION']) {
      bar.label = title;
      await settled(bar);
      const label = part(bar, '.label')!;
      const { left, right, height } = label.getBoundingClientRect();
      expect(label.scrollHeight, title).toBeLessThanOrEqual(Math.ceil(height));
      expect(
        { isInBar: height <= bar.offsetHeight, isAfterBack: left >= back!.right, isBeforeReset: right <= reset!.left },
        title,
      ).toEqual({ isInBar: true, isAfterBack: true, isBeforeReset: true });
      if (title === 'SETTINGS') expect((left + right) / 2).toBeCloseTo(195, 0);
    }
  });

  it('gives what it holds its look, also what comes later', async () => {
    const bar = await draw<VxAccessBar>(html`<vx-access-bar condensed>${content}</vx-access-bar>`);
    const late = document.createElement('vx-user-identifier');
    const place = document.createElement('div');
    place.slot = 'user';
    bar.append(place);
    place.append(late);
    const state = () => [
      ...[...bar.querySelectorAll('vx-tabs, vx-tab-item, vx-user-identifier')].map((element) =>
        ['access-context', 'condensed'].filter((name) => element.hasAttribute(name)).join(),
      ),
      bar.offsetHeight,
    ];
    const both = 'access-context,condensed';
    await vi.waitFor(() => expect(state()).toEqual([both, both, both, both, 40]));
    bar.condensed = false;
    const one = 'access-context';
    await vi.waitFor(() => expect(state()).toEqual([one, one, one, one, 72]));
  });

  it('tells of clicks on its logo and its window controls', async () => {
    const bar = await draw<VxAccessBar>(html`<vx-access-bar native></vx-access-bar>`);
    const names = ['logo-clicked', 'minimize-pressed', 'maximize-pressed', 'close-pressed', 'cancel-pressed'];
    const events = heard(bar, ...names);
    part(bar, '.logo')!.click();
    for (const name of ['minimize', 'close', 'cancel', 'constructor']) bar.getWindowIconDirectly(name)?.click();
    expect(events).toEqual(['logo-clicked', 'minimize-pressed', 'close-pressed']);
    bar.native = false;
    bar.embedded = true;
    await settled(bar);
    expect({ close: bar.getWindowIconDirectly('close'), logo: part(bar, '.logo') }).toEqual({
      close: undefined,
      logo: null,
    });
  });

  it('scrolls its strip where big letters leave it no room, so that every tab can be pressed', async () => {
    const labels = ['Dashboard', 'Service Requests', 'Manage Process', 'Reports'];
    const bar = await draw<VxAccessBar>(html`
      <vx-access-bar label="Orvanta">
        <div slot="tabs">
          <vx-tabs>${labels.map((label) => html`<vx-tab-item label=${label}></vx-tab-item>`)}</vx-tabs>
        </div>
        <div slot="functions" style="width: 900px"></div>
      </vx-access-bar>
    `);
    const strip = bar.querySelector('vx-tabs')!;
    await vi.waitFor(() => expect(strip.scrollable).toBe(true), { timeout: 4000 });
    const beside = bar.querySelector('[slot=functions]')!.getBoundingClientRect();
    expect(strip.getBoundingClientRect().right).toBeLessThanOrEqual(beside.left);
  });

  it('leaves the free room to the tabs, or to the information', async () => {
    const bar = await draw<VxAccessBar>(html`<vx-access-bar>${content}</vx-access-bar>`);
    const widths = () => ['.tabs', '.info'].map((name) => part(bar, name)!.offsetWidth > 600);
    expect(widths()).toEqual([true, false]);
    const info = document.createElement('p');
    info.slot = 'info';
    bar.append(info);
    await vi.waitFor(() => expect(widths()).toEqual([false, true]));
  });
});
