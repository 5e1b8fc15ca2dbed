import { html } from 'lit';
import { userEvent } from 'vitest/browser';
import { draw, heard, settled } from '../../foundation/testing';
import type { VxTableHead } from './vx-table-head';
import './vx-table-head';

const glyph = (head: VxTableHead): string | null | undefined => head.renderRoot.querySelector('vx-icon')?.icon;

describe('vx-table-head', () => {
  it('sorts descending first and tells of it while the old direction still stands', async () => {
    const head = await draw<VxTableHead>(html`<vx-table-head sort-descending>Name</vx-table-head>`);
    expect({ sortDescending: head.sortDescending, glyph: glyph(head) }).toEqual({
      sortDescending: false,
      glyph: 'down-s',
    });
    const seen: unknown[] = [];
    head.addEventListener('toggle', () => seen.push(head.sortDescending));
    const events = heard(head, 'showarrow');

    await userEvent.click(head);
    await settled(head);
    expect({ sorted: head.sorted, sortDescending: head.sortDescending, glyph: glyph(head), seen }).toEqual({
      sorted: true,
      sortDescending: true,
      glyph: 'up-s',
      seen: [false],
    });
    await userEvent.keyboard('{Enter}');
    await userEvent.keyboard(' ');
    expect([seen, events]).toEqual([[false, true, false], ['showarrow']]);
  });

  it('leaves the sort and the tab order while it is unsortable', async () => {
    const head = await draw<VxTableHead>(html`<vx-table-head sorted sort-descending tabindex="3">Name</vx-table-head>`);
    head.unsortable = true;
    await settled(head);
    head.click();
    expect({
      sorted: head.sorted,
      sortDescending: head.sortDescending,
      tabindex: head.hasAttribute('tabindex'),
      glyph: glyph(head),
    }).toEqual({ sorted: false, sortDescending: false, tabindex: false, glyph: undefined });
    head.unsortable = false;
    await settled(head);
    expect(head.getAttribute('tabindex')).toBe('3');
  });

  it('shows its arrow before numbers, after texts and never beside icons', async () => {
    const order = async (template: unknown): Promise<string> => {
      const head = await draw<VxTableHead>(template);
      const parts = [...(head.renderRoot.querySelector('.head-wrapper')?.children ?? [])] as HTMLElement[];
      return parts
        .filter(({ offsetWidth }) => offsetWidth)
        .map(({ localName }) => localName)
        .join();
    };
    expect(await order(html`<vx-table-head number>1</vx-table-head>`)).toBe('vx-icon,div');
    expect(await order(html`<vx-table-head>A</vx-table-head>`)).toBe('div,vx-icon');
    expect(await order(html`<vx-table-head icon>A</vx-table-head>`)).toBe('div');
  });
});
