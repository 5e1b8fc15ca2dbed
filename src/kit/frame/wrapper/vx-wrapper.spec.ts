import { html } from 'lit';
import { draw } from '../../foundation/testing';
import './vx-wrapper';

describe('vx-wrapper', () => {
  it.each([
    [html`<vx-wrapper></vx-wrapper>`, [4, 0]],
    [html`<vx-wrapper direction="column" spacing="l"></vx-wrapper>`, [0, 16]],
    [html`<vx-wrapper spacing="huge"></vx-wrapper>`, [0, 0]],
  ])('keeps its children apart (%#)', async (template, gaps) => {
    const wrapper = await draw(template);
    const box = '<div style="width: 10px; height: 10px"></div>';
    wrapper.innerHTML = box + box;
    const [first, second] = [...wrapper.children].map((child) => child.getBoundingClientRect());
    expect([Math.max(second!.left - first!.right, 0), Math.max(second!.top - first!.bottom, 0)]).toEqual(gaps);
  });
});
