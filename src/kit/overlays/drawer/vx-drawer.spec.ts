import { html } from 'lit';
import { page, userEvent } from 'vitest/browser';
import { draw, heard, settled } from '../../foundation/testing';
import './vx-drawer';
import type { VxDrawer } from './vx-drawer';

async function open(template: unknown): Promise<VxDrawer> {
  const drawer = await draw<VxDrawer>(template);
  await new Promise(requestAnimationFrame);
  drawer.visible = true;
  await settled(drawer);
  return drawer;
}

const panel = (drawer: VxDrawer) => drawer.shadowRoot!.querySelector<HTMLElement>('.drawer-wrapper')!;
const press = (element: Element) =>
  element.dispatchEvent(new MouseEvent('mousedown', { bubbles: true, composed: true, cancelable: true }));

describe('vx-drawer', () => {
  it.each<[string, (drawer: VxDrawer) => unknown, boolean]>([
    ['Escape', () => userEvent.keyboard('{Escape}'), true],
    ['a press beside the panel', press, true],
    ['a press inside', () => press(document.querySelector('button')!), false],
  ])('answers %s, unless it is sticky', async (_, act, closes) => {
    const drawer = await open(html`<vx-drawer sticky><button>Inside</button></vx-drawer>`);
    expect(document.activeElement).toBe(drawer);
    const events = heard(drawer, 'drawer-closed', 'visible-changed');
    await act(drawer);
    await settled(drawer);
    expect(drawer.visible).toBe(true);
    drawer.sticky = false;
    await act(drawer);
    await settled(drawer);
    expect({ visible: drawer.visible, events }).toEqual({
      visible: !closes,
      events: closes ? ['drawer-closed', 'visible-changed'] : [],
    });
  });

  it.each([
    ['left', false],
    ['bottom', true],
  ])('opens at the %s with its entries shielded: %s', async (position, isShielded) => {
    const drawer = await open(html`<vx-drawer position=${position}>Text</vx-drawer>`);
    const hit = drawer.shadowRoot!.elementFromPoint(100, window.innerHeight - 10)!;
    expect(hit.matches('.shield')).toBe(isShielded);
  });

  it('tells its owner’s closing as a change only, and the end of its sliding', async () => {
    const drawer = await draw<VxDrawer>(html`<vx-drawer></vx-drawer>`);
    const events = heard(drawer, 'drawer-closed', 'visible-changed', 'transitionend');
    // A busy machine may take more than a second for the way.
    const slide = async (): Promise<void> => {
      await settled(drawer);
      for (const way of drawer.getAnimations()) way.finish();
    };
    // It slides from where the browser has laid it out.
    drawer.getBoundingClientRect();
    drawer.visible = true;
    await slide();
    await vi.waitFor(() => expect(events).toContain('transitionend'));
    events.length = 0;
    drawer.removeAttribute('visible');
    await slide();
    await vi.waitFor(() => expect(events.slice(0, 2)).toEqual(['visible-changed', 'transitionend']));
  });

  it.each([
    [html`<vx-drawer>Text</vx-drawer>`, []],
    [html`<vx-drawer label="Menu">Text</vx-drawer>`, ['title']],
    [html`<vx-drawer><b slot="functions">Search</b></vx-drawer>`, ['title']],
    [
      html`<vx-drawer label="Menu"><b slot="header">Tabs</b><b slot="footer">Buttons</b></vx-drawer>`,
      ['header', 'footer'],
    ],
  ])('shows the rows that have something to show (%#)', async (template, expected) => {
    const drawer = await open(template);
    const rows = ['title', 'header', 'footer'];
    expect(rows.filter((row) => drawer.shadowRoot!.querySelector(`.${row}`)!.clientHeight)).toEqual(expected);
  });

  it('lies at its side and leaves room for the page', async () => {
    await page.viewport(320, 600);
    const drawer = await open(html`<vx-drawer drawer-width="30rem" position="right">Text</vx-drawer>`);
    expect(panel(drawer)).toMatchObject({ offsetLeft: 104, offsetWidth: 216, offsetHeight: 600 });
    drawer.position = 'bottom';
    await settled(drawer);
    expect(panel(drawer)).toMatchObject({ offsetTop: 440, offsetHeight: 160 });
    drawer.innerHTML = '<div style="height: 5000px"></div>';
    await vi.waitFor(() => expect(panel(drawer).offsetHeight).toBe(496));
    await page.viewport(1440, 900);
  });
});
