import { html } from 'lit';
import { page } from 'vitest/browser';
import { draw, settled } from '../../foundation/testing';
import type { VxHomeScreen } from './vx-home-screen';
import './vx-home-screen';

const part = (element: Element, selector: string) => element.shadowRoot!.querySelector<HTMLElement>(selector);

describe('vx-home-screen', () => {
  it('opens and closes its functions while it has some', async () => {
    const screen = await draw<VxHomeScreen>(html`<vx-home-screen><p slot="functions">Log off</p></vx-home-screen>`);
    const isOpen = () => part(screen, '.functions-card')!.hasAttribute('active');
    const seen: boolean[] = [];
    for (const target of [part(screen, '.functions-button')!, screen.querySelector('p')!]) {
      target.click();
      await settled(screen);
      seen.push(isOpen());
    }
    expect(seen).toEqual([true, false]);
    screen.functions = true;
    screen.replaceChildren();
    await vi.waitFor(() =>
      expect({ isOpen: isOpen(), button: part(screen, '.functions-button') }).toEqual({ isOpen: false, button: null }),
    );
  });

  it('becomes one column in narrow windows, once their size changes', async () => {
    const screen = await draw<VxHomeScreen>(html`<vx-home-screen><vx-home-card></vx-home-card></vx-home-screen>`);
    const seen: boolean[] = [];
    for (const width of [767, 766]) {
      const told = new Promise((resolve) => window.addEventListener('resize', resolve, { once: true }));
      await page.viewport(width, 900);
      await told;
      seen.push(screen.mobile);
    }
    await settled(screen);
    expect([seen, screen.querySelector('vx-home-card')!.offsetWidth]).toEqual([[false, true], screen.offsetWidth]);
    await page.viewport(1440, 900);
  });
});

describe('vx-home-card', () => {
  it('shows counts that are not 0, and a footer that is not empty', async () => {
    const card = await draw(html`<vx-home-card notifications="1500" errors="0"> </vx-home-card>`);
    const dots = [...card.shadowRoot!.querySelectorAll('.dot')].map(({ textContent }) => textContent);
    expect({ dots, label: part(card, 'vx-text')!.textContent, isFooterHidden: part(card, '.footer')!.hidden }).toEqual({
      dots: ['1500'],
      label: 'Card Label',
      isFooterHidden: true,
    });
    card.append(document.createElement('p'));
    await vi.waitFor(() => expect(part(card, '.footer')!.hidden).toBe(false));
  });
});
