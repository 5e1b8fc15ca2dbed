import { html } from 'lit';
import { userEvent } from 'vitest/browser';
import { draw, heard, settled } from '../../foundation/testing';
import { pageSequence } from './page-sequence';
import type { VxPagination } from './vx-pagination';
import './vx-pagination';

const items = (pagination: VxPagination) => [
  ...pagination.shadowRoot!.querySelectorAll<HTMLElement>('.vx-pagination-item'),
];

describe('vx-pagination', () => {
  it.each([
    [1, 1, '1'],
    [7, 7, '1 2 3 4 5 6 7'],
    [8, 4, '1 2 3 4 5 ... 8'],
    [8, 5, '1 ... 4 5 6 7 8'],
    [9, 5, '1 ... 4 5 6 ... 9'],
    [9, 6, '1 ... 5 6 7 8 9'],
    [20, 16, '1 ... 15 16 17 ... 20'],
    [20, 17, '1 ... 16 17 18 19 20'],
    [20, 25, '1 ... 16 17 18 19 20'],
  ])('offers of %d pages at page %d: %s', (pages, current, expected) => {
    expect(pageSequence(pages, current).join(' ')).toBe(expected);
  });

  it('moves by its arrows and numbers, and not beyond its ends', async () => {
    const pagination = await draw<VxPagination>(html`<vx-pagination pages="12" current-page="0"></vx-pagination>`);
    const events = heard(pagination, 'clicked-page-move', 'previous-page-move', 'next-page-move');
    const [previous, next] = pagination.shadowRoot!.querySelectorAll<HTMLElement>('.arrow');
    const seen: number[] = [];
    for (const target of [previous, next, items(pagination)[1], items(pagination)[5], items(pagination)[6], next]) {
      target!.click();
      await settled(pagination);
      seen.push(pagination.currentPage);
    }
    expect(seen).toEqual([1, 2, 2, 2, 12, 12]);
    expect(events).toEqual(['next-page-move', 'clicked-page-move', 'clicked-page-move']);
    // Fewer pages are left than there were.
    pagination.pages = 10;
    previous!.click();
    expect(pagination.currentPage).toBe(11);
  });

  it('is used by keyboard', async () => {
    const pagination = await draw<VxPagination>(html`<vx-pagination pages="12"></vx-pagination>`);
    items(pagination)[4]!.focus();
    await userEvent.keyboard('{ArrowRight}');
    expect(pagination.shadowRoot!.activeElement?.textContent).toBe('12');
    await userEvent.keyboard('{Enter}');
    await settled(pagination);
    expect({
      currentPage: pagination.currentPage,
      isFocused: pagination.shadowRoot!.activeElement?.hasAttribute('active'),
    }).toEqual({ currentPage: 12, isFocused: true });
  });

  it('hides while there is one page only', async () => {
    const pagination = await draw<VxPagination>(html`<vx-pagination></vx-pagination>`);
    expect({ pages: pagination.pages, isVisible: pagination.checkVisibility() }).toEqual({
      pages: 1,
      isVisible: false,
    });
    pagination.pages = 2;
    await settled(pagination);
    expect(pagination.checkVisibility()).toBe(true);
  });
});
