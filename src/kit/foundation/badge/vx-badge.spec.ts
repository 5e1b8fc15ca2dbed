import { html } from 'lit';
import { draw } from '../testing';
import type { VxBadge } from './vx-badge';
import '../loader';

describe('vx-badge', () => {
  it.each([
    ['7', '7'],
    ['0', '0'],
    ['999', '999'],
    ['99+', '99+'],
    ['999+', '999+'],
    ['1000', '999+'],
    ['0999', '999+'],
    ['100+', '999+'],
    ['12a', '12a'],
    ['abcd', 'abcd'],
  ])('shows the label %s as %s', async (label, shown) => {
    const badge = await draw<VxBadge>(html`<vx-badge label=${label}></vx-badge>`);
    expect([badge.shadowRoot?.textContent, badge.getAttribute('label')]).toEqual([shown, shown]);
  });

  it('is a dot, a status icon or both icon and text', async () => {
    expect((await draw(html`<vx-badge></vx-badge>`)).offsetWidth).toBe(8);
    const error = await draw<VxBadge>(html`<vx-badge type="error"></vx-badge>`);
    expect(error.shadowRoot?.querySelector('vx-icon')?.icon).toBe('error');
    const both = await draw<VxBadge>(html`<vx-badge type="warning" show-label label="3"></vx-badge>`);
    expect(both.shadowRoot?.querySelector('vx-icon + span')?.textContent).toBe('3');
    expect(getComputedStyle(both).color).toBe('rgb(0, 0, 0)');
  });
});
