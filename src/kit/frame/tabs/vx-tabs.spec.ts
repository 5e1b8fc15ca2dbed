import { html } from 'lit';
import { userEvent } from 'vitest/browser';
import { draw, heard, settled } from '../../foundation/testing';
import type { VxTabItem } from './vx-tab-item';
import type { VxTabs } from './vx-tabs';
import './vx-tabs';

const labels = (items: Iterable<VxTabItem>) => [...items].map(({ label }) => label);

async function drawStrip(template: unknown): Promise<{ strip: VxTabs; items: VxTabItem[] }> {
  const strip = await draw<VxTabs>(template);
  const items = [...strip.querySelectorAll('vx-tab-item')];
  await everything(strip);
  return { strip, items };
}

async function everything(strip: VxTabs): Promise<void> {
  for (let round = 0; round < 2; round++) {
    for (const element of [...strip.querySelectorAll('vx-tab-item'), strip]) await settled(element);
  }
}

const inner = (element: Element, selector: string) => element.shadowRoot!.querySelector<HTMLElement>(selector);

describe('vx-tabs', () => {
  it('keeps one tab active and gives it the tab stop', async () => {
    const { strip, items } = await drawStrip(html`
      <vx-tabs>
        <vx-tab-item label="Users"></vx-tab-item>
        <vx-tab-item label="Tags"></vx-tab-item>
        <vx-tab-item label="Forms"></vx-tab-item>
      </vx-tabs>
    `);
    const stops = () => items.map((item) => item.getAttribute('tabindex'));
    expect(stops()).toEqual(['0', '-1', '-1']);
    const actives: string[][] = [];
    strip.addEventListener('clicked', () => actives.push(labels(items.filter(({ active }) => active)) as string[]));
    items[0]!.click();
    await everything(strip);
    items[2]!.click();
    await everything(strip);
    expect(actives).toEqual([[], []]);
    expect(labels(strip.querySelectorAll<VxTabItem>('[active]'))).toEqual(['Forms']);
    expect(stops()).toEqual(['-1', '-1', '0']);
  });

  it('moves the focus by arrow keys, around the ends and past disabled tabs', async () => {
    const { items } = await drawStrip(html`
      <vx-tabs>
        <vx-tab-item label="A"></vx-tab-item>
        <vx-tab-item label="B" disabled></vx-tab-item>
        <vx-tab-item label="C" active></vx-tab-item>
      </vx-tabs>
    `);
    await userEvent.tab();
    const visited = [document.activeElement as VxTabItem];
    for (const key of ['{ArrowRight}', '{ArrowRight}', '{ArrowLeft}', '{ArrowUp}']) {
      await userEvent.keyboard(key);
      visited.push(document.activeElement as VxTabItem);
    }
    expect(labels(visited)).toEqual(['C', 'A', 'C', 'A', 'C']);
    expect({ isFocused: items[2]!.classList.contains('item-focused'), isActive: items[2]!.active }).toEqual({
      isFocused: true,
      isActive: true,
    });
  });

  it.each([
    ['pointer', ['clicked', 'click'], '#there'],
    ['Enter', ['clicked', 'click'], ''],
    [' ', ['clicked', 'click'], ''],
  ])('chooses a tab once by %s', async (way, expected, hash) => {
    window.location.hash = '';
    const { strip, items } = await drawStrip(html`
      <vx-tabs
        ><vx-tab-item label="There" href="${window.location.pathname}${window.location.search}#there"></vx-tab-item
      ></vx-tabs>
    `);
    const item = items[0]!;
    const events = heard(strip, 'clicked', 'click');
    item.focus();
    if (way === 'pointer') inner(item, '.label')!.click();
    else await userEvent.keyboard(way === ' ' ? way : `{${way}}`);
    expect({ events, active: item.active, hash: window.location.hash }).toEqual({
      events: expected,
      active: true,
      hash,
    });
    window.location.hash = '';
  });

  it('leaves closing to the owner', async () => {
    const { strip, items } = await drawStrip(html`
      <vx-tabs>
        <vx-tab-item label="A" closable></vx-tab-item>
        <vx-tab-item label="B" closable disabled></vx-tab-item>
        <vx-tab-item label="C" patient></vx-tab-item>
        <vx-tab-item label="D" patient sticky></vx-tab-item>
      </vx-tabs>
    `);
    const events = items.map((item) => heard(item, 'clicked', 'closed', 'click'));
    const icons = items.map((item) => inner(item, '[icon=cancel]'));
    for (const icon of icons) icon?.click();
    expect(icons.map(Boolean)).toEqual([true, false, true, false]);
    expect(events).toEqual([['closed'], [], ['closed'], []]);
    expect(strip.children).toHaveLength(4);
  });

  it.each([
    ['7', ['7', undefined]],
    ['1500', ['999+', undefined]],
    ['warning', [undefined, 'warning']],
    ['', [undefined, undefined]],
    ['new', undefined],
  ])('reads the badge "%s"', async (text, expected) => {
    const { items } = await drawStrip(html`<vx-tabs><vx-tab-item label="A" badge=${text}></vx-tab-item></vx-tabs>`);
    const badge = items[0]!.shadowRoot!.querySelector('vx-badge');
    if (badge) await settled(badge);
    expect(badge ? [badge.label, badge.type] : undefined).toEqual(expected);
  });

  it('scrolls a row that is too long', async () => {
    const { strip } = await drawStrip(html`
      <vx-tabs style="width: 400px">
        ${Array.from({ length: 20 }, (_, index) => html`<vx-tab-item label="Tab ${index}"></vx-tab-item>`)}
      </vx-tabs>
    `);
    const row = inner(strip, '.items-wrapper')!;
    row.style.scrollBehavior = 'auto';
    row.style.scrollSnapType = 'none';
    const arrows = () =>
      [...strip.shadowRoot!.querySelectorAll<HTMLElement>('.arrow')].map((arrow) => arrow.checkVisibility());
    await vi.waitFor(() => expect(arrows()).toEqual([false, true]));
    inner(strip, '.arrow:last-child')!.click();
    await vi.waitFor(() => expect(arrows()).toEqual([true, true]));
    expect(row.scrollLeft).toBe(100);
    row.scrollLeft = 9999;
    await vi.waitFor(() => expect(arrows()).toEqual([true, false]));
  });

  it('shows the active tab alone when collapsed, and all in a list', async () => {
    const { strip, items } = await drawStrip(html`
      <vx-tabs collapsed>
        <vx-tab-item label="Start" name="Home" active></vx-tab-item>
        <vx-tab-item label="Users" icon="user"></vx-tab-item>
      </vx-tabs>
    `);
    const list = inner(strip, '.list')!;
    const text = () => inner(strip, '.label')!.textContent;
    expect({ text: text(), isListVisible: list.checkVisibility(), isCollapsed: items[1]!.collapsed }).toEqual({
      text: 'Home',
      isListVisible: false,
      isCollapsed: true,
    });
    await userEvent.tab();
    await userEvent.keyboard('{Enter}{ArrowDown}');
    expect({ isListVisible: list.checkVisibility(), focused: document.activeElement }).toEqual({
      isListVisible: true,
      focused: items[0],
    });
    strip._accessContext = true;
    await everything(strip);
    expect(items.map(({ offsetHeight }) => offsetHeight)).toEqual([40, 56]);
    strip.condensed = true;
    await everything(strip);
    expect(items.map(({ offsetHeight }) => offsetHeight)).toEqual([40, 40]);
    strip._accessContext = false;
    await everything(strip);
    expect(items.map(({ offsetHeight }) => offsetHeight)).toEqual([40, 48]);
    strip.condensed = false;
    strip._accessContext = true;
    await everything(strip);
    await userEvent.keyboard(' ');
    await everything(strip);
    expect({ text: text(), isListVisible: list.checkVisibility(), focused: document.activeElement }).toEqual({
      text: 'Start',
      isListVisible: false,
      focused: strip,
    });
    items[1]!.active = true;
    await everything(strip);
    expect([text(), strip.icon]).toEqual(['Users', 'user']);

    inner(strip, '.field')!.click();
    strip.focus();
    strip.blur();
    expect(strip.active).toBe(false);
  });

  it.each([
    ['a text', html`<vx-tab-item label="A"></vx-tab-item>`, 56, 56],
    ['nothing to read', html`<vx-tab-item icon="user"></vx-tab-item>`, 64, 56],
    ['a patient', html`<vx-tab-item label="A" patient></vx-tab-item>`, 184, 56],
    ['a long text', html`<vx-tab-item label=${'long '.repeat(20)}></vx-tab-item>`, 184, 56],
    ['a long text, size l', html`<vx-tab-item label=${'long '.repeat(20)} size="l"></vx-tab-item>`, 376, 56],
  ])('draws a tab with %s in its size', async (_, item, width, height) => {
    const { strip, items } = await drawStrip(html`<vx-tabs>${item}</vx-tabs>`);
    expect([items[0]!.offsetWidth, items[0]!.offsetHeight]).toEqual([width, height]);
    strip._accessContext = true;
    await everything(strip);
    expect(items[0]!.offsetHeight).toBe(72);
    strip.condensed = true;
    await everything(strip);
    expect(items[0]!.offsetHeight).toBe(40);
  });
});
