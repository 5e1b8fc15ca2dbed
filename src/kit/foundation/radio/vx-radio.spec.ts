import { html } from 'lit';
import { userEvent } from 'vitest/browser';
import { draw, heard, settled } from '../testing';
import type { VxRadioButton } from './vx-radio-button';
import './vx-radio-group';

async function group(): Promise<[VxRadioButton, VxRadioButton, VxRadioButton]> {
  const element = await draw(html`
    <vx-radio-group>
      <vx-radio-button label="a"></vx-radio-button>
      <vx-radio-button label="b" disabled></vx-radio-button>
      <div><vx-radio-button label="c"></vx-radio-button></div>
    </vx-radio-group>
  `);
  const radios = [...element.querySelectorAll('vx-radio-button')] as [VxRadioButton, VxRadioButton, VxRadioButton];
  await Promise.all(radios.map(settled));
  return radios;
}

describe('radio buttons', () => {
  it('keep only the clicked one', async () => {
    const [a, , c] = await group();
    const events = heard(a, 'clicked', 'active-changed');
    a.click();
    await settled(a);
    a.click();
    await settled(a);
    expect(events).toEqual(['clicked', 'active-changed', 'clicked']);
    c.click();
    await Promise.all([settled(a), settled(c)]);
    expect([a, c].map((radio) => [radio.active, radio.ariaChecked, radio.tabIndex])).toEqual([
      [false, 'false', -1],
      [true, 'true', 0],
    ]);
  });

  it('are reached by Tab and chosen by the arrow keys, past disabled ones and round the ends', async () => {
    const [a, b, c] = await group();
    const events = heard(document, 'clicked');
    await userEvent.tab();
    expect(document.activeElement).toBe(a);
    await userEvent.keyboard(' ');
    expect({ active: a.active, events: events.splice(0) }).toEqual({ active: true, events: ['clicked'] });
    const chosen: VxRadioButton[][] = [];
    for (const key of ['{ArrowDown}', '{ArrowRight}', '{ArrowUp}']) {
      await userEvent.keyboard(key);
      chosen.push([a, b, c].filter((radio) => radio.active));
    }
    expect(chosen).toEqual([[c], [a], [c]]);
    expect([document.activeElement, events]).toEqual([c, []]);
  });
});
