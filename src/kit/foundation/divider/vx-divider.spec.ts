import { html } from 'lit';
import { draw, heard, settled } from '../testing';
import type { VxDivider } from './vx-divider';
import './vx-divider';

describe('vx-divider', () => {
  it.each([
    [html`<vx-divider></vx-divider>`, '8px 0px', 1],
    [html`<vx-divider spacing=""></vx-divider>`, '0px', 1],
    [html`<div style="height: 40px"><vx-divider vertical spacing="m"></vx-divider></div>`, '0px 16px', 40],
  ])('draws its line with space around it', async (template, margin, height) => {
    const place = await draw(template);
    const divider = (place.querySelector('vx-divider') ?? place) as VxDivider;
    await settled(divider);
    const line = divider.shadowRoot?.querySelector('div') as HTMLElement;
    expect([getComputedStyle(line).margin, line.offsetHeight]).toEqual([margin, height]);
  });

  it('announces its defaults', async () => {
    const divider = document.createElement('vx-divider');
    const events = heard(divider, 'spacing-changed', 'vertical-changed');
    document.body.replaceChildren(divider);
    await settled(divider);
    expect(events).toEqual(['spacing-changed', 'vertical-changed']);
  });
});
