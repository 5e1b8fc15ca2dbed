import { html } from 'lit';
import { userEvent } from 'vitest/browser';
import { draw, settled } from '../testing';
import type { VxCard } from './vx-card';
import './vx-card';

function find(card: VxCard, selector: string): HTMLElement | null {
  return card.shadowRoot?.querySelector<HTMLElement>(selector) ?? null;
}

describe('vx-card', () => {
  it('knows white space from content', async () => {
    const card = await draw<VxCard>(html`<vx-card label="Lists"> </vx-card>`);
    expect(find(card, '.content')?.className).toContain('empty ');
    card.append('text');
    await Promise.resolve();
    await settled(card);
    expect(find(card, '.content')?.className).not.toContain('empty ');
  });

  it('draws title row, icon and badge only as far as they apply', async () => {
    const card = await draw<VxCard>(html`<vx-card icon="edit" badge="12"></vx-card>`);
    expect(find(card, '.title')).toBeNull();
    card.label = 'Orders';
    await settled(card);
    expect([find(card, 'vx-icon')?.getAttribute('size'), find(card, 'vx-badge')]).toEqual(['s', null]);
    card.href = '#orders';
    await settled(card);
    expect([find(card, 'vx-icon')?.getAttribute('size'), find(card, 'vx-badge')?.getAttribute('label')]).toEqual([
      'l',
      '12',
    ]);
    card.badge = 'error';
    await settled(card);
    expect(find(card, 'vx-badge')?.getAttribute('type')).toBe('error');
  });

  it('opens its address by click and by key, but not while disabled', async () => {
    const address = (name: string): string => `${window.location.href.split('#')[0]}#${name}`;
    const card = await draw<VxCard>(html`<vx-card label="Orders" href=${address('click')}></vx-card>`);
    card.click();
    await vi.waitFor(() => expect(window.location.hash).toBe('#click'));
    card.href = address('enter');
    await settled(card);
    await userEvent.tab();
    expect(card.classList.contains('item-focused')).toBe(true);
    await userEvent.keyboard('{Enter}');
    await vi.waitFor(() => expect(window.location.hash).toBe('#enter'));

    card.disabled = true;
    card.href = address('never');
    await settled(card);
    card.click();
    await new Promise((resolve) => setTimeout(resolve, 20));
    expect({ tabindex: card.hasAttribute('tabindex'), hash: window.location.hash }).toEqual({
      tabindex: false,
      hash: '#enter',
    });
  });

  it('scrolls its content where only a greatest height is set', async () => {
    const page = await draw<HTMLElement>(html`
      <div style="height: 300px">
        <vx-card label="People" style="max-height: 100%"><div style="min-height: 900px"></div></vx-card>
      </div>
    `);
    const card = page.querySelector<VxCard>('vx-card')!;
    await settled(card);
    const content = find(card, '.content')!;
    expect([card.offsetHeight, find(card, '.card')!.offsetHeight]).toEqual([300, 300]);
    expect(content.scrollHeight).toBeGreaterThan(content.clientHeight);
  });

  it('fixes its height the old way, with a warning', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    const card = await draw<VxCard>(html`<vx-card card-height="320px"></vx-card>`);
    expect({ height: find(card, '.card')?.offsetHeight, warnings: warn.mock.calls.length }).toEqual({
      height: 320,
      warnings: 1,
    });
  });
});
