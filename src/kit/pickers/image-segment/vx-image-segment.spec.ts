import { html } from 'lit';
import { draw, settled } from '../../foundation/testing';
import '../toolbar/vx-toolbar';
import type { VxImageSegment } from './vx-image-segment';
import './vx-image-segment';
import './vx-image-text';

const outline = (segment: VxImageSegment): string => {
  const { borderColor, borderWidth } = getComputedStyle(segment.renderRoot.querySelector('.outline')!);
  return `${borderWidth} ${borderColor}`;
};

describe('vx-image-segment', () => {
  it('marks the focus in its own colour or the one that it is given', async () => {
    const segment = await draw<VxImageSegment>(html`
      <vx-image-segment style="--ui-0: 0, 0, 255; --transition-time: 0s"></vx-image-segment>
    `);
    expect(outline(segment)).toBe('1px rgba(0, 0, 0, 0)');
    segment.toggleAttribute('focus', true);
    expect(outline(segment)).toBe('2px rgb(0, 0, 255)');
    segment.toggleAttribute('outline', true);
    expect(outline(segment)).toBe('2px rgba(0, 0, 0, 0)');
    segment.color = 'red';
    await settled(segment);
    expect(outline(segment)).toBe('2px rgb(255, 0, 0)');
  });

  it('puts content into its corners and lines toolbars up along its sides', async () => {
    const segment = await draw<VxImageSegment>(html`
      <vx-image-segment style="width: 400px; height: 300px">
        <vx-image-text slot="top-right" alignment="right">${'long '.repeat(60)}</vx-image-text>
        <vx-toolbar slot="right" orientation="horizontal"></vx-toolbar>
        <vx-toolbar slot="bottom"></vx-toolbar>
      </vx-image-segment>
    `);
    const [text, right, bottom] = [...segment.children] as [Element, Element, Element];
    const box = text.getBoundingClientRect();
    expect({ right: segment.getBoundingClientRect().right - box.right, fits: box.width <= 188 }).toEqual({
      right: 12,
      fits: true,
    });
    expect([right, bottom].map((bar) => getComputedStyle(bar).flexDirection)).toEqual(['column', 'row']);
  });
});
