import { html } from 'lit';
import { draw, settled } from '../../foundation/testing';
import type { VxNavBar } from './vx-nav-bar';
import './vx-nav-bar';

describe('vx-nav-bar', () => {
  it.each([
    ['nav', 'nav-context', 16],
    ['footer', 'footer-context', 342],
    ['', '', 16],
  ])('tells its tabs that it stands in "%s"', async (slot, context, left) => {
    const bar = await draw<VxNavBar>(html`
      <vx-nav-bar slot=${slot} style="width: 800px">
        <vx-tabs><vx-tab-item label="Users" active></vx-tab-item></vx-tabs>
      </vx-nav-bar>
    `);
    const strip = bar.querySelector('vx-tabs')!;
    await settled(strip);
    await settled(strip.querySelector('vx-tab-item')!);
    const contexts = strip.getAttributeNames().filter((name) => name.endsWith('context'));
    expect([contexts.join(), strip.getBoundingClientRect().left - bar.getBoundingClientRect().left]).toEqual([
      context,
      left,
    ]);
  });

  it('makes room for functions only when it has some, and hands its condensed look on', async () => {
    const bar = await draw<VxNavBar>(html`
      <vx-nav-bar role="navigation"
        ><vx-tabs><vx-tab-item label="Users"></vx-tab-item></vx-tabs
      ></vx-nav-bar>
    `);
    const functions = bar.shadowRoot!.querySelector<HTMLElement>('.functions')!;
    expect({ role: bar.role, height: bar.offsetHeight, functionsWidth: functions.offsetWidth }).toEqual({
      role: 'navigation',
      height: 56,
      functionsWidth: 0,
    });
    const icon = document.createElement('vx-icon');
    icon.slot = 'functions';
    icon.icon = 'filter';
    bar.append(icon);
    bar.condensed = true;
    await vi.waitFor(() => expect(functions.offsetWidth).toBeGreaterThan(0));
    await vi.waitFor(() => expect(bar.querySelectorAll('[condensed]')).toHaveLength(2));
    await vi.waitFor(() => expect(bar.offsetHeight).toBe(40));
  });
});
