import { html } from 'lit';
import { userEvent } from 'vitest/browser';
import { draw, heard, settled } from '../testing';
import type { VxCheckbox } from './vx-checkbox';
import './vx-checkbox';

describe('vx-checkbox', () => {
  it('tells of a click once it has changed', async () => {
    const checkbox = await draw<VxCheckbox>(html`<vx-checkbox label="Oxygen"></vx-checkbox>`);
    const states: (boolean | undefined)[] = [];
    checkbox.addEventListener('checked', () => states.push(checkbox.active));
    checkbox.click();
    checkbox.click();
    expect(states).toEqual([true, false]);
  });

  it('follows the Space key without "checked"', async () => {
    const checkbox = await draw<VxCheckbox>(html`<vx-checkbox label="Oxygen"></vx-checkbox>`);
    const events = heard(checkbox, 'active-changed', 'checked');
    await userEvent.tab();
    expect(checkbox.shadowRoot?.querySelector('.item-focused')).not.toBeNull();
    await userEvent.keyboard(' ');
    await settled(checkbox);
    expect([checkbox.getAttribute('aria-checked'), events]).toEqual(['true', ['active-changed']]);
  });

  it('shows its mark only while active, and is as wide as its box without a label', async () => {
    const checkbox = await draw<VxCheckbox>(html`<vx-checkbox indeterminate></vx-checkbox>`);
    const box = checkbox.shadowRoot?.querySelector('.focus-item');
    expect(box?.textContent).toBe('');
    checkbox.active = true;
    await settled(checkbox);
    expect([box?.textContent, checkbox.getAttribute('aria-checked')]).toEqual(['\uE011', 'mixed']);
    expect(checkbox.offsetWidth).toBe(24);
  });
});
