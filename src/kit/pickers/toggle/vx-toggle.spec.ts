import { html } from 'lit';
import { userEvent } from 'vitest/browser';
import { draw, heard, settled } from '../../foundation/testing';
import type { VxToggle } from './vx-toggle';
import './vx-toggle';

describe('vx-toggle', () => {
  it('tells its state once it has changed', async () => {
    const toggle = await draw<VxToggle>(html`<vx-toggle></vx-toggle>`);
    expect([toggle.role, toggle.getAttribute('aria-checked')]).toEqual(['switch', null]);
    const states: unknown[] = [];
    for (let turn = 0; turn < 2; turn++) {
      await userEvent.click(toggle);
      await settled(toggle);
      states.push([toggle.active, toggle.getAttribute('aria-checked')]);
    }
    expect(states).toEqual([
      [true, 'true'],
      [false, 'false'],
    ]);
  });

  it('flips by Space without a click or a scroll of the page, and not by Enter', async () => {
    const toggle = await draw<VxToggle>(html`<vx-toggle label="Auto Sync"></vx-toggle>`);
    const events = heard(toggle, 'click', 'active-changed');
    const presses: boolean[] = [];
    await userEvent.tab();
    expect(toggle.renderRoot.querySelector('.item-focused')).not.toBeNull();
    document.body.addEventListener('keydown', (event) => presses.push(event.defaultPrevented), { once: true });
    await userEvent.keyboard(' {Enter}');
    await settled(toggle);
    expect({ active: toggle.active, events, presses }).toEqual({
      active: true,
      events: ['active-changed'],
      presses: [true],
    });
  });

  it('leaves switching to its owner, by click and by Space', async () => {
    const toggle = await draw<VxToggle>(html`<vx-toggle manual-controlled></vx-toggle>`);
    const events = heard(toggle, 'pressed', 'active-changed');
    await userEvent.click(toggle);
    await userEvent.keyboard(' ');
    await settled(toggle);
    expect([toggle.active, events]).toEqual([undefined, ['pressed', 'pressed']]);
  });

  it('does nothing while disabled, however it is clicked', async () => {
    const toggle = await draw<VxToggle>(html`<vx-toggle disabled></vx-toggle>`);
    toggle.click();
    expect([toggle.active, toggle.tabIndex]).toEqual([undefined, -1]);
  });

  it('is as wide as its track, or with a label as its place', async () => {
    const toggle = await draw<VxToggle>(html`<vx-toggle label=""></vx-toggle>`);
    expect(toggle).toMatchObject({ offsetWidth: 40, offsetHeight: 20 });
    toggle.label = 'Auto Sync';
    await settled(toggle);
    expect(toggle.offsetWidth).toBe(toggle.parentElement?.clientWidth);
  });
});
