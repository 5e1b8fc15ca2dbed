import { html } from 'lit';
import { userEvent } from 'vitest/browser';
import { draw, heard, settled } from '../../foundation/testing';
import type { VxSwitch } from './vx-switch';
import './vx-switch';

async function three(): Promise<[VxSwitch, ...HTMLElementTagNameMap['vx-switch-item'][]]> {
  const group = await draw<VxSwitch>(html`
    <vx-switch>
      <vx-switch-item id="day" label="Day" active></vx-switch-item>
      <vx-switch-item id="week" label="Week"></vx-switch-item>
      <vx-switch-item id="month" label="Month"></vx-switch-item>
    </vx-switch>
  `);
  const items = [...group.querySelectorAll('vx-switch-item')];
  await Promise.all(items.map(settled));
  return [group, ...items];
}

const chosen = (group: VxSwitch): string[] => [...group.querySelectorAll('[active]')].map(({ id }) => id);
const tabStops = (group: VxSwitch): string[] => [...group.querySelectorAll('[tabindex="0"]')].map(({ id }) => id);

describe('vx-switch', () => {
  it('keeps one segment chosen and announces the new one first', async () => {
    const [group, day, week] = await three();
    const events: string[] = [];
    for (const item of [day!, week!]) item.addEventListener('active-changed', () => events.push(item.id));
    week!.click();
    await settled(week!);
    await settled(day!);
    week!.click();
    await settled(week!);
    expect([chosen(group), tabStops(group), events]).toEqual([['week'], ['week'], ['week', 'day']]);
    const iconEvents = heard(week!, 'icon-changed');
    week!.label = undefined;
    week!.icon = 'calendar';
    await settled(week!);
    await settled(week!.renderRoot.querySelector('vx-icon')!);
    expect(iconEvents).toEqual(['icon-changed']);
  });

  it('moves the focus by arrows, round the ends and past disabled segments, and chooses by Space and Enter', async () => {
    const [group, , week, month] = await three();
    week!.disabled = true;
    await settled(week!);
    const clicks = heard(group, 'click');
    await userEvent.tab();
    await userEvent.keyboard('{ArrowRight}');
    expect([document.activeElement, chosen(group)]).toEqual([month, ['day']]);
    expect(month!.hasAttribute('blue-outline')).toBe(true);
    await userEvent.keyboard('{ArrowRight}');
    expect(document.activeElement?.id).toBe('day');
    await userEvent.keyboard('{ArrowUp}{ArrowLeft} ');
    await settled(month!);
    expect([chosen(group), clicks]).toEqual([['month'], ['click']]);
  });

  it('hears the arrows only after the first key when the pointer brought the focus', async () => {
    const [, day] = await three();
    await userEvent.click(day!);
    await userEvent.keyboard('{ArrowRight}');
    expect(document.activeElement?.id).toBe('day');
    await userEvent.keyboard('{ArrowRight}');
    expect(document.activeElement?.id).toBe('week');
  });

  it('disables its segments and gives them their places back', async () => {
    const [group, day, week] = await three();
    group.disabled = true;
    await settled(group);
    await Promise.all([day!, week!].map(settled));
    expect(tabStops(group)).toEqual([]);
    week!.active = true;
    await settled(week!);
    await settled(day!);
    expect(tabStops(group)).toEqual([]);
    group.disabled = false;
    await settled(group);
    await Promise.all([day!, week!].map(settled));
    expect(tabStops(group)).toEqual(['week']);
  });

  it('makes its segments lower unless one of them shows an icon', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    const [group, day, week] = await three();
    expect(group.offsetHeight).toBe(40);
    group.condensed = true;
    await settled(group);
    await settled(day!);
    expect({ height: group.offsetHeight, condensed: day!.condensed, warn: warn.mock.calls.length }).toEqual({
      height: 32,
      condensed: true,
      warn: 0,
    });
    week!.icon = 'calendar';
    await settled(week!);
    group.condensed = false;
    await settled(group);
    group.condensed = true;
    await settled(group);
    expect({ condensed: day!.condensed, warn: warn.mock.calls.length }).toEqual({ condensed: true, warn: 1 });
  });
});
