import { html } from 'lit';
import { page } from 'vitest/browser';
import { draw, settled } from '../testing';
import type { VxGrid } from './vx-grid';
import './vx-grid';

describe('vx-grid', () => {
  afterEach(() => page.viewport(1440, 900));

  const cells = [
    html`<b columns="6" col-m="12" col-s="12"></b>`,
    html`<b columns="4" col-s="0"></b>`,
    html`<b columns="8" col-m="0" col-s="12"></b>`,
    html`<b columns="0" col-m="6"></b>`,
    html`<b columns="24"></b>`,
    html`<b></b>`,
  ];

  it.each([
    [1100, [6, 4, 8, 0, 1, 1]],
    [1025, [12, 4, 0, 0, 1, 1]],
    [767, [12, 0, 0, 0, 1, 1]],
  ])('spans and hides children in a window of %i pixels', async (width, spans) => {
    await page.viewport(width, 900);
    const grid = await draw<VxGrid>(html`<vx-grid>${cells}</vx-grid>`);
    // Each column with the gap after it.
    const column = (grid.offsetWidth + 16) / 12;
    expect(
      [...grid.children].map((child) => Math.round((child.clientWidth ? child.clientWidth + 16 : 0) / column)),
    ).toEqual(spans);
  });

  it('lines its outer children up with the surroundings', async () => {
    const grid = await draw<VxGrid>(html`<vx-grid spacing="l"><b columns="6"></b><b columns="6"></b></vx-grid>`);
    const [left, right] = [...grid.children].map((child) => child.getBoundingClientRect());
    const around = grid.parentElement?.getBoundingClientRect();
    expect([left?.left, right?.right]).toEqual([around?.left, around?.right]);
    expect((right?.left ?? 0) - (left?.right ?? 0)).toBe(24);
    // Otherwise every dialog and pane around it would scroll.
    expect(grid.getBoundingClientRect().width).toBe(around?.width);
  });

  it('takes its own count of columns', async () => {
    const grid = await draw<VxGrid>(html`<vx-grid columns="3"></vx-grid>`);
    await settled(grid);
    expect(getComputedStyle(grid).gridTemplateColumns.split(' ')).toHaveLength(3);
  });
});
