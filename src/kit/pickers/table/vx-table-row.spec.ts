import { html } from 'lit';
import { userEvent } from 'vitest/browser';
import { draw, heard, settled } from '../../foundation/testing';
import type { VxTable } from './vx-table';
import './vx-table';
import type { VxTableRow } from './vx-table-row';

async function table(attributes: Partial<VxTable>, ...ids: string[]): Promise<[VxTable, VxTableRow[]]> {
  const drawn = await draw<VxTable>(html`
    <vx-table>
      ${ids.map((id) => html`<vx-table-row id=${id}><vx-table-cell columns="24">${id}</vx-table-cell></vx-table-row>`)}
    </vx-table>
  `);
  Object.assign(drawn, attributes);
  await settled(drawn);
  return [drawn, [...drawn.rows]];
}

async function selected(owner: VxTable): Promise<string> {
  await Promise.all([...owner.rows].map(settled));
  return owner.selectedRows.map(({ id }) => id).join('');
}

const click = (row: VxTableRow, keys: MouseEventInit = {}): boolean =>
  row.renderRoot.querySelector('#wrapper')!.dispatchEvent(new MouseEvent('click', { bubbles: true, ...keys }));

describe('vx-table-row', () => {
  it('selects one row alone, and tells of the click before', async () => {
    const [owner, [a, b]] = await table({}, 'a', 'b');
    click(a!);
    expect(await selected(owner)).toBe('a');
    const seen: unknown[] = [];
    owner.addEventListener('clicked', () => seen.push(a!.active, b!.active));
    click(b!);
    expect([await selected(owner), seen]).toEqual(['b', [false, undefined]]);
    click(b!);
    expect(await selected(owner)).toBe('b');
  });

  it('leaves the selection to the page in a table for several', async () => {
    const [owner, [a]] = await table({ multiselect: true }, 'a', 'b');
    click(a!);
    expect(await selected(owner)).toBe('');
  });

  it('extends the selection with Control and Shift', async () => {
    const [owner, rows] = await table({ multiselect: true, selectionMode: 'metakey' }, '1', '2', '3', '4', '5');
    const press = async (place: number, keys?: MouseEventInit): Promise<string> => {
      click(rows[place - 1]!, keys);
      return selected(owner);
    };
    const shift = { shiftKey: true };
    expect(await press(4, shift)).toBe('4');
    expect(await press(2)).toBe('2');
    expect(await press(5, shift)).toBe('2345');
    expect(await press(3, { ctrlKey: true })).toBe('245');
    expect(await press(3, { metaKey: true })).toBe('2453');
    expect(await press(5, shift)).toBe('25');
    expect(await press(5, shift)).toBe('2');
    expect(await press(2)).toBe('2');
  });

  it('is neither clicked nor selected while read-only or holding the heads', async () => {
    const [owner, [a, b]] = await table({}, 'a', 'b');
    a!.slot = 'header';
    b!.readonly = true;
    const events = heard(owner, 'clicked');
    click(a!);
    click(b!);
    expect([await selected(owner), events]).toEqual(['', []]);
  });

  it('is where the arrow keys go on after a click', async () => {
    const [, [, b]] = await table({}, 'a', 'b', 'c');
    await userEvent.click(b!);
    await userEvent.keyboard('{ArrowDown}');
    expect(document.activeElement?.id).toBe('c');
  });

  it('is chosen by keyboard from one tab stop, and leaves the keys of its buttons alone', async () => {
    const owner = await draw<VxTable>(html`
      <vx-table multiselect>
        ${['a', 'b', 'c'].map(
          (id) =>
            html`<vx-table-row id=${id}
              ><vx-table-cell columns="24"><button>${id}</button></vx-table-cell></vx-table-row
            >`,
        )}
      </vx-table>
    `);
    const rows = [...owner.rows];
    await vi.waitFor(() => expect(rows.map((row) => row.tabIndex)).toEqual([0, -1, -1]));
    const clicks: string[] = [];
    owner.addEventListener('click', (event) => clicks.push((event.target as Element).closest('vx-table-row')!.id));
    await userEvent.keyboard('{Tab}{ArrowDown}{ArrowDown}{ArrowDown}{End}{Enter}{ArrowUp} ');
    expect([clicks, document.activeElement?.id]).toEqual([['c', 'b'], 'b']);
    await userEvent.keyboard('{Tab}{ArrowDown}{Enter}');
    expect([clicks, document.activeElement?.textContent]).toEqual([['c', 'b', 'b'], 'b']);

    (document.activeElement as HTMLElement).blur();
    rows[2]!.active = true;
    await settled(rows[2]!);
    expect(rows.map((row) => row.tabIndex)).toEqual([-1, -1, 0]);
    owner.readonly = true;
    await settled(owner);
    await Promise.all(rows.map(settled));
    expect(owner.querySelector('[tabindex="0"]')).toBeNull();
  });

  it('leaves the selection with its table, and keeps its place when it is moved', async () => {
    const [owner, [a, b, c]] = await table({ multiselect: true }, 'a', 'b', 'c');
    for (const row of [a!, b!, c!]) {
      row.active = true;
      await settled(row);
    }
    owner.append(a!);
    b!.remove();
    expect(await selected(owner)).toBe('ac');
    owner.append(b!);
    expect(await selected(owner)).toBe('acb');
  });

  it('keeps one sorted head', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    const row = await draw<VxTableRow>(html`
      <vx-table-row slot="header">
        <vx-table-head sorted></vx-table-head>
        <vx-table-head></vx-table-head>
        <vx-table-head sorted></vx-table-head>
        <vx-table-head sorted></vx-table-head>
      </vx-table-row>
    `);
    const heads = [...row.querySelectorAll('vx-table-head')];
    const sorted = async (): Promise<number[]> => {
      await Promise.all(heads.map(settled));
      return heads.flatMap((head, place) => (head.sorted ? [place] : []));
    };
    expect(await sorted()).toEqual([3]);
    expect(
      warn.mock.calls.map(([text]) =>
        String(text)
          .replace(/%c|\s+/g, ' ')
          .trim(),
      ),
    ).toEqual([
      '3 table-head have sorted property.',
      'Only one table-head with the sorted property is allowed.',
      '4th table-head with the sorted property is given the arrow.',
    ]);
    heads[1]!.click();
    await sorted();
    expect(await sorted()).toEqual([1]);
  });

  it('opens and closes the rows inside it by its arrow alone', async () => {
    const owner = await draw<VxTable>(html`
      <vx-table>
        <vx-table-row slot="header"><vx-table-head columns="24">Name</vx-table-head></vx-table-row>
        <vx-table-row id="a">
          <vx-table-cell columns="12">a</vx-table-cell><vx-table-cell columns="12"></vx-table-cell>
          <vx-table-cell icon></vx-table-cell>
          <vx-table-row id="b">
            <vx-table-cell columns="12">b</vx-table-cell><vx-table-cell columns="12"></vx-table-cell>
            <vx-table-cell icon></vx-table-cell>
            <vx-table-row id="c"><vx-table-cell columns="24">c</vx-table-cell></vx-table-row>
          </vx-table-row>
        </vx-table-row>
      </vx-table>
    `);
    const [, a, b, c] = [...owner.rows];
    await vi.waitFor(() =>
      expect({ a: a!.chapter, b: b!.chapter, c: c!.chapter }).toEqual({ a: true, b: true, c: undefined }),
    );
    const events = heard(owner, 'expand', 'collapse', 'clicked');
    const arrow = a!.renderRoot.querySelector<HTMLElement>('#tableExpandIcon')!;
    expect(b!.offsetHeight).toBe(0);
    await userEvent.click(arrow);
    b!.expanded = true;
    await Promise.all([a!, b!].map(settled));
    expect({ isInnerShown: b!.offsetHeight > 0, isOuterActive: a!.active, events }).toEqual({
      isInnerShown: true,
      isOuterActive: undefined,
      events: ['expand'],
    });

    const indent = (row: VxTableRow): number =>
      parseFloat(getComputedStyle(row.firstElementChild!).gridTemplateColumns);
    expect([a!, b!, c!].map(indent)).toEqual([56, 100, 144]);
    const second = (row: VxTableRow): number => row.children[1]!.getBoundingClientRect().left;
    expect(second(b!)).toBe(second(a!));
    await userEvent.click(arrow);
    expect(events).toEqual(['expand', 'collapse']);

    a!.condensed = a!.readonly = true;
    await Promise.all([a!, b!].map(settled));
    expect({
      isBCondensed: b!.condensed,
      isCCondensed: c!.condensed,
      isBReadonly: b!.readonly,
      isCReadonly: c!.readonly,
    }).toEqual({ isBCondensed: true, isCCondensed: true, isBReadonly: true, isCReadonly: true });
  });
});
