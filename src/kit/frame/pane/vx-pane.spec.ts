import { html } from 'lit';
import { draw, heard, settled } from '../../foundation/testing';
import type { VxPane } from './vx-pane';
import './vx-pane';

const part = (pane: VxPane, selector: string) => pane.shadowRoot!.querySelector<HTMLElement>(selector);
const still = '--transition-time: 0s';

describe('vx-pane', () => {
  it.each([
    ['expanded', 'collapse', ['collapsed', 'expanded']],
    ['400px', 'collapse', ['collapsed', '400px']],
    ['30%', 'condense', ['condensed', '30vw']],
    ['collapsed', 'condense', ['condensed', 'collapsed', 'condensed']],
  ])('steps by its arrow from "%s" with "%s"', async (size, behavior, sizes) => {
    const pane = await draw<VxPane>(html`<vx-pane slot="left" size=${size} behavior=${behavior}></vx-pane>`);
    const events = heard(pane, 'size-changed');
    const seen: string[] = [];
    while (seen.length < sizes.length) {
      part(pane, '.arrow vx-icon')!.click();
      await settled(pane);
      seen.push(pane.size);
    }
    expect([seen, events.length]).toEqual([sizes, sizes.length]);
  });

  it.each([
    ['expanded', false, 352, true],
    ['30%', false, 432, true],
    ['collapsed', false, 0, false],
    ['condensed', false, 100, false],
    ['resizable', true, 352, true],
  ])('shows its content as its size "%s" says', async (size, resizable, width, shown) => {
    const pane = await draw<VxPane>(
      html`<vx-pane slot="left" style=${still} size=${size} ?resizable=${resizable}>Calendar</vx-pane>`,
    );
    expect(part(pane, '.wrapper')!.offsetWidth).toBe(width);
    expect(part(pane, '.body')!.checkVisibility({ visibilityProperty: true })).toBe(shown);
  });

  it.each([
    ['left', 'resizable', false, 200, 352],
    ['left', 'resizable', false, 1300, 1080],
    ['left', 'expanded', true, 200, 200],
    ['right', 'expanded', true, 1000, 440],
  ])('follows its edge: %s, "%s", %s, to %d', async (slot, size, resizable, x, width) => {
    document.body.style.width = '1440px';
    const pane = await draw<VxPane>(
      html`<vx-pane slot=${slot} size=${size} ?resizable=${resizable} style=${still}></vx-pane>`,
    );
    const handle = part(pane, '.handle')!;
    handle.setPointerCapture = () => undefined;
    for (const [name, clientX] of [
      ['pointermove', 700],
      ['pointerdown', 0],
      ['pointermove', x],
      ['lostpointercapture', x],
      ['pointermove', 700],
    ] as const) {
      handle.dispatchEvent(new PointerEvent(name, { clientX }));
    }
    await settled(pane);
    expect(part(pane, '.wrapper')!.offsetWidth).toBe(width);
    document.body.style.width = '';
  });

  it('has a title row only without a header, and no arrow without a behavior', async () => {
    const pane = await draw<VxPane>(html`<vx-pane label="Availability"></vx-pane>`);
    expect({
      hasTitle: part(pane, '.title') !== null,
      arrow: part(pane, '.arrow'),
      handle: part(pane, '.handle'),
    }).toEqual({ hasTitle: true, arrow: null, handle: null });
    const header = document.createElement('p');
    header.slot = 'header';
    pane.append(header);
    await vi.waitFor(() => expect(part(pane, '.title')).toBeNull());
  });
});
