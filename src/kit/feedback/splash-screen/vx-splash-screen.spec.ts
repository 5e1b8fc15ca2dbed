import { html } from 'lit';
import { page } from 'vitest/browser';
import { draw, settled } from '../../foundation/testing';
import type { VxSplashScreen } from './vx-splash-screen';
import './vx-splash-screen';

const picture = 'linear-gradient(red, blue)';
const part = (splash: VxSplashScreen, name: string) =>
  splash.shadowRoot!.querySelector<HTMLElement>(`[part=splash-${name}]`)!;

/** Texts and slotted elements that show, in their order. */
function shown(splash: VxSplashScreen): string[] {
  const texts = [...splash.shadowRoot!.querySelectorAll('vx-text, vx-progress'), ...splash.children];
  return texts
    .filter((text) => text.checkVisibility())
    .map((text) => text.textContent?.trim() || String(text.getAttribute('value')));
}

describe('vx-splash-screen', () => {
  it.each([
    [html`<vx-splash-screen version="1.2"></vx-splash-screen>`, ['Product Name', '1.2']],
    [
      html`<vx-splash-screen label="Orvanta" version="1.2" sub-headline="Dispatch"></vx-splash-screen>`,
      ['Orvanta', 'Dispatch'],
    ],
    [
      html`<vx-splash-screen info="Small"
        ><p>Hello</p>
        <i slot="info">Print</i></vx-splash-screen
      >`,
      ['Product Name', 'Hello', 'Print'],
    ],
    [html`<vx-splash-screen info="Small"><p>Hello</p></vx-splash-screen>`, ['Product Name', 'Small', 'Hello']],
    [
      html`<vx-splash-screen progress="40"
        ><p>Hello</p>
        <p slot="footer">Ok</p></vx-splash-screen
      >`,
      ['Product Name', '40'],
    ],
    [html`<vx-splash-screen progress="0"><p>Hello</p></vx-splash-screen>`, ['Product Name']],
  ])('shows what it is given (%#)', async (template, texts) => {
    expect(shown(await draw<VxSplashScreen>(template))).toEqual(texts);
  });

  it.each([
    ['s', 1120, 800, 376],
    ['s', 640, 640, 0],
    ['m', 960, 960, 0],
    ['l', 1280, 1120, 532],
  ])('gives the card at scale %s its place in a window of %d pixels', async (scale, width, card, content) => {
    await page.viewport(width, 880);
    const place = await draw(
      html`<div vx-scale=${scale}><vx-splash-screen modal image=${picture}></vx-splash-screen></div>`,
    );
    const splash = place.querySelector('vx-splash-screen')!;
    await settled(splash);
    const image = part(splash, 'image');
    expect(part(splash, 'card').offsetWidth).toBe(card);
    expect(image.checkVisibility() ? part(splash, 'content-wrapper').offsetWidth : 0).toBe(content);
    if (content) expect(image.getBoundingClientRect().right).toBe(part(splash, 'card').getBoundingClientRect().right);
    await page.viewport(1440, 900);
  });
});
