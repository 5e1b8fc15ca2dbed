import { html } from 'lit';
import { draw, heard, settled } from '../testing';
import type { VxText } from './vx-text';
import './vx-text';

function link(text: VxText): HTMLAnchorElement | null {
  return text.shadowRoot?.querySelector('a') ?? null;
}

describe('vx-text', () => {
  it('starts as body text and tells of that', async () => {
    const text = document.createElement('vx-text');
    const events = heard(text, 'size-changed', 'color-changed', 'href-changed', 'disabled-changed');
    document.body.replaceChildren(text);
    await settled(text);
    const { fontSize, lineHeight } = getComputedStyle(text);
    expect([text.getAttribute('size'), fontSize, lineHeight]).toEqual(['body-1', '14px', '20px']);
    expect(events).toEqual(['size-changed', 'color-changed']);
  });

  it('is a link in the body sizes alone, and never to code', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    const text = await draw<VxText>(html`<vx-text size="title-1" href="/there" disabled>There</vx-text>`);
    expect(link(text)).toBeNull();
    text.size = 'body-2';
    await settled(text);
    expect([link(text)?.getAttribute('href'), link(text)?.tabIndex]).toEqual(['/there', -1]);
    text.href = ' javascript:alert(1)';
    await settled(text);
    expect(link(text)?.hasAttribute('href')).toBe(false);
    expect(warn).toHaveBeenCalledOnce();
  });

  it('takes the size from an old attribute', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    const text = await draw<VxText>(html`<vx-text header></vx-text>`);
    expect({ size: text.hasAttribute('size'), fontSize: getComputedStyle(text).fontSize }).toEqual({
      size: false,
      fontSize: '16px',
    });
    expect(warn).toHaveBeenCalledOnce();
  });
});
