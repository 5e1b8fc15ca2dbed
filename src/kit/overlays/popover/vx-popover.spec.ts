import { html, render } from 'lit';
import { page, userEvent } from 'vitest/browser';
import '../menu-item/vx-menu-item';
import { draw, heard, settled } from '../../foundation/testing';
import './vx-popover';
import type { VxPopover } from './vx-popover';

const place = 'position: absolute; left: 400px; top: 300px; width: 100px; height: 40px';

async function popover(template: unknown, style = place): Promise<VxPopover> {
  await draw(
    html`<div>
      <button id="more" style=${style}>More</button>
      <p id="page">Page</p>
      ${template}
    </div>`,
  );
  const found = document.querySelector('vx-popover')!;
  await settled(found);
  return found;
}

async function click(element: Element | null): Promise<void> {
  (element as HTMLElement).click();
  await settled(document.querySelector('vx-popover')!);
}

const byId = (id: string) => document.getElementById(id)!;
const items = html`<vx-menu-item id="view" label="View"></vx-menu-item><vx-menu-item label="Edit"></vx-menu-item>`;
const frame = () => new Promise(requestAnimationFrame);

describe('vx-popover', () => {
  it('is opened and closed by its target, and closed by any other click', async () => {
    const menu = await popover(html`<vx-popover target="more" position="bottom-left">${items}</vx-popover>`);
    const events = heard(menu, 'overlay-closed', 'visible-changed');
    const states = [];
    for (const id of ['page', 'more', 'more', 'more', 'view', 'more', 'page']) {
      await click(byId(id));
      states.push(menu.visible);
    }
    expect(states).toEqual([undefined, true, false, true, false, true, false]);
    expect(events.slice(0, 3)).toEqual(['visible-changed', 'overlay-closed', 'visible-changed']);
  });

  it('closes when Tab leads out of its menu', async () => {
    const menu = await popover(html`<vx-popover target="more">${items}</vx-popover><input id="next" />`);
    byId('more').focus();
    await click(byId('more'));
    await expect.poll(() => document.activeElement?.id).toBe('view');
    await userEvent.keyboard('{ArrowDown}');
    expect([document.activeElement?.getAttribute('label'), menu.visible]).toEqual(['Edit', true]);
    await userEvent.tab();
    expect([document.activeElement?.id, menu.visible]).toEqual(['next', false]);
  });

  it('closes when Tab leads past what it covers, but not on the way in', async () => {
    const panel = await popover(
      html`<vx-popover target="more" interactive><input id="inside" /></vx-popover><input id="next" />`,
    );
    byId('more').focus();
    await click(byId('more'));
    const states = [];
    for (const back of [false, true, false, false]) {
      await userEvent.tab({ shift: back });
      states.push([document.activeElement?.id, panel.visible]);
    }
    expect(states).toEqual([
      ['inside', true],
      ['more', true],
      ['inside', true],
      ['next', false],
    ]);
  });

  it.each([false, true])('takes the keyboard along into a menu that its page opens, as a sheet: %s', async (mobile) => {
    const menu = await popover(html`<vx-popover target="more" ?mobile=${mobile}>${items}</vx-popover>`);
    await userEvent.tab();
    menu.visible = true;
    await expect.poll(() => document.activeElement?.id).toBe('view');
  });

  it('leads the keyboard through all its menus, also between texts', async () => {
    await popover(
      html`<vx-popover target="more">
        <p>Ada</p>
        <div role="menu">${items}</div>
        <p>Version 1</p>
        <div role="menu"><vx-menu-item id="leave" label="Leave"></vx-menu-item></div>
      </vx-popover>`,
    );
    byId('more').focus();
    await click(byId('more'));
    await expect.poll(() => document.activeElement?.id).toBe('view');
    await userEvent.keyboard('{ArrowDown}{ArrowDown}');
    expect(document.activeElement?.id).toBe('leave');
    await userEvent.keyboard('{ArrowUp}');
    expect(document.activeElement?.getAttribute('label')).toBe('Edit');
  });

  it('makes a button of what opens it, which says whether it is open', async () => {
    const menu = await popover(
      html`<p id="person" tabindex="0">Ada</p>
        <vx-popover target="person">${items}</vx-popover>`,
    );
    const person = page.getByRole('button', { name: 'Ada' });
    await expect.element(person).toHaveAttribute('aria-expanded', 'false');
    await click(byId('person'));
    await expect.element(person).toHaveAttribute('aria-expanded', 'true');
    menu.hide();
    await expect.element(person).toHaveAttribute('aria-expanded', 'false');
  });

  it.each<[string, unknown, () => unknown, boolean]>([
    ['Escape', html`<vx-popover target="more">${items}</vx-popover>`, () => userEvent.keyboard('{Escape}'), false],
    [
      'Enter on an item',
      html`<vx-popover target="more">${items}</vx-popover>`,
      () => userEvent.keyboard('{Enter}'),
      false,
    ],
    [
      'Escape when sticky',
      html`<vx-popover target="more" sticky>${items}</vx-popover>`,
      () => userEvent.keyboard('{Escape}'),
      true,
    ],
    [
      'a click when sticky',
      html`<vx-popover target="more" sticky>${items}</vx-popover>`,
      () => byId('page').click(),
      true,
    ],
    [
      'a click within when it is interactive',
      html`<vx-popover target="more" interactive>${items}</vx-popover>`,
      () => byId('view').click(),
      true,
    ],
    [
      'Enter within when it is interactive',
      html`<vx-popover target="more" interactive>${items}</vx-popover>`,
      () => userEvent.keyboard('{Enter}'),
      true,
    ],
    [
      'a click outside when it is interactive',
      html`<vx-popover target="more" interactive>${items}</vx-popover>`,
      () => byId('page').click(),
      false,
    ],
    [
      'an arrow key in its menu',
      html`<vx-popover target="more" scroll-action="hide">${items}</vx-popover>`,
      () => userEvent.keyboard('{ArrowDown}'),
      true,
    ],
  ])('answers %s', async (_, template, act, stays) => {
    const menu = await popover(template);
    const closed = heard(menu, 'overlay-closed');
    byId('more').focus();
    await click(byId('more'));
    byId('view').focus();
    await act();
    await settled(menu);
    expect([menu.visible, closed.length]).toEqual([stays, stays ? 0 : 1]);
    if (!stays) expect(document.activeElement?.id).toBe('more');
  });

  it.each([
    ['menu beside its target', html`<vx-popover target="more">${items}</vx-popover>`],
    ['sheet that covers the page', html`<vx-popover target="more" mobile>${items}</vx-popover>`],
  ])('takes the keyboard along into the %s', async (_, template) => {
    const menu = await popover(template);
    byId('more').focus();
    await click(byId('more'));
    await expect.poll(() => document.activeElement?.id).toBe('view');
    await userEvent.keyboard('{Escape}');
    await settled(menu);
    expect({ visible: menu.visible, focused: document.activeElement?.id }).toEqual({ visible: false, focused: 'more' });
  });

  it.each<[string, unknown, boolean]>([
    ['"refit"', html`<vx-popover target="more">${items}</vx-popover>`, true],
    ['"hide"', html`<vx-popover target="more" scroll-action="hide">${items}</vx-popover>`, false],
    [
      '"hide" under its owner’s control',
      html`<vx-popover target="more" scroll-action="hide" manual-controlled>${items}</vx-popover>`,
      true,
    ],
  ])('answers scrolling keys and scrolls with the scroll action %s', async (_, template, stays) => {
    const menu = await popover(template, `${place}; margin-bottom: 3000px`);
    const key = () => document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowDown', bubbles: true }));
    for (const act of [key, () => scrollTo(0, 100)]) {
      menu.visible = true;
      await settled(menu);
      act();
      await frame();
      await settled(menu);
      await vi.waitFor(() => expect(menu.visible).toBe(stays));
    }
    scrollTo(0, 0);
  });

  it('follows its target when a container in a shadow tree scrolls, and goes with it', async () => {
    const menu = await popover(
      html`<section></section>
        <vx-popover position="bottom-left" suppress-placement-warning>${items}</vx-popover>`,
    );
    const root = document.querySelector('section')!.attachShadow({ mode: 'open' });
    render(
      html`<div style="height: 300px; overflow: auto">
        <div style="height: 100px"></div>
        <b>Target</b>
        <div style="height: 2000px"></div>
      </div>`,
      root,
    );
    const target = root.querySelector('b')!;
    menu.target = target;
    menu.show();
    await settled(menu);
    const gap = () => Math.round(menu.getBoundingClientRect().top - target.getBoundingClientRect().bottom);
    expect(gap()).toBe(8);
    root.firstElementChild!.scrollTop = 50;
    await frame();
    expect(gap()).toBe(8);
    root.firstElementChild!.scrollTop = 1500;
    await frame();
    expect(menu.visible).toBe(false);
  });

  it('moves with its target, closes with it, and does not mind what scrolls beside it', async () => {
    const menu = await popover(
      html`<div id="beside" style="height: 50px; overflow: auto"><div style="height: 500px"></div></div>
        <vx-popover target="more" position="bottom-left" scroll-action="hide">${items}</vx-popover>`,
    );
    await click(byId('more'));
    byId('beside').scrollTop = 100;
    await frame();
    await frame();
    expect(menu.visible).toBe(true);
    const { top } = menu.getBoundingClientRect();
    byId('more').style.top = '340px';
    await vi.waitFor(() => expect(menu.getBoundingClientRect().top).toBe(top + 40));
    byId('more').remove();
    await vi.waitFor(() => expect(menu.visible).toBe(false));
  });

  it('points at its target with an arrow that keeps its distance', async () => {
    const menu = await popover(
      html`<vx-popover target="more" position="bottom" passive label="Help">Text</vx-popover>`,
    );
    await click(byId('more'));
    await settled(menu);
    const { bottom, left } = byId('more').getBoundingClientRect();
    expect(menu.getBoundingClientRect().top).toBe(bottom + 16);
    const arrow = menu.shadowRoot!.querySelector('.arrow')!.getBoundingClientRect();
    expect(arrow).toMatchObject({ left: left + 44, width: 12, top: bottom + 8, bottom: bottom + 16 });
  });

  it('is a sheet at the bottom of a narrow window, unless its form was given', async () => {
    const menu = await popover(html`<vx-popover target="more" label="Menu">${items}</vx-popover>`);
    const given = Object.assign(document.createElement('vx-popover'), { mobile: true });
    document.body.append(given);
    await settled(given);
    expect({ menu: menu.mobile, given: given.mobile }).toEqual({ menu: false, given: true });
    await page.viewport(400, 600);
    await vi.waitFor(() => expect(menu.mobile).toBe(true));
    menu.style.left = '50px';
    await click(byId('more'));
    const panel = menu.shadowRoot!.querySelector('.panel')!.getBoundingClientRect();
    expect(panel).toMatchObject({ left: 0, right: 400, bottom: 600 });
    await page.viewport(1440, 900);
    await vi.waitFor(() => expect(menu.mobile).toBe(false));
    expect(given.mobile).toBe(true);
  });
});
