import { fitPanel, type PanelRequest } from './fit-panel';

/** A field of 200 by 40 pixels in a window of 800 by 600, with a panel as wide as the field. */
function fit(left: number, top: number, height: number, more: Partial<PanelRequest> = {}) {
  return fitPanel({
    panel: { width: 200, height },
    target: { left, top, right: left + 200, bottom: top + 40 },
    window: { width: 800, height: 600 },
    horizontal: 'left',
    noOverlap: true,
    ...more,
  });
}

describe('fitPanel', () => {
  it.each([
    ['below the field', fit(100, 100, 300), { left: 100, top: 140, maxHeight: 460 }],
    ['above it when there is no room below', fit(100, 400, 300), { left: 100, top: 100 }],
    ['beside it when there is room neither below nor above', fit(100, 280, 400), { left: 300, top: 200 }],
    ['on its other side at the window’s edge', fit(600, 280, 400), { left: 400, top: 200 }],
    ['where more of it can be seen, cut to the room', fit(100, 200, 700), { top: 240, maxHeight: 360 }],
    ['above, cut to the room and touching the field', fit(100, 400, 700), { top: 0, maxHeight: 400 }],
    ['within the window', fit(700, 100, 300), { left: 600, top: 140 }],
    [
      'right-aligned where that keeps it on screen',
      fit(650, 100, 99, { horizontal: 'auto', panel: { width: 300, height: 99 } }),
      { left: 500 },
    ],
    [
      'with the right edges aligned',
      fit(100, 100, 99, { horizontal: 'right', panel: { width: 150, height: 99 } }),
      { left: 150 },
    ],
    ['over the field when it may cover it', fit(100, 100, 99, { vertical: 'top', noOverlap: false }), { top: 100 }],
  ])('puts a panel %s', (_, found, expected) => {
    expect(found).toMatchObject(expected);
  });
});
