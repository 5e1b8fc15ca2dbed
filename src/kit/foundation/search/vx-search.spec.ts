import type { CDPSession } from '@vitest/browser-playwright';
import { html } from 'lit';
import { cdp, userEvent } from 'vitest/browser';
import { draw, heard, settled } from '../testing';
import type { VxSearch } from './vx-search';
import './vx-search';

const part = <E extends HTMLElement = HTMLElement>(search: VxSearch, selector: string): E | null =>
  search.shadowRoot!.querySelector<E>(selector);

/** The texts of the rows in sight, with the highlighted part in brackets. */
function rows(search: VxSearch): string[] {
  return [...search.shadowRoot!.querySelectorAll<HTMLElement>('.row')]
    .filter((row) => row.checkVisibility())
    .map((row) => [...row.children].map(({ innerHTML }) => innerHTML).join(' / '))
    .map((text) => text.replace(/<!--.*?-->/g, '').replace(/<span class="searchText">(.*?)<\/span>/g, '[$1]'));
}

async function calm(search: VxSearch): Promise<void> {
  await settled(search);
  await new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));
  await settled(search);
}

async function type(search: VxSearch, keys: string): Promise<void> {
  await userEvent.type(part(search, '#searchBox')!, keys);
  await calm(search);
}

const names = ['search', 'clearsearch', 'noresult'];

describe('vx-search', () => {
  it.each([
    ['a', false, ['[A]lpha']],
    ['AL', false, ['[Al]pha']],
    ['a', true, ['[A]lpha', 'Bet[a]', 'G[a]mma &lt;b&gt;']],
    ['<b>', true, ['Gamma [&lt;b&gt;]']],
    [' beta ', false, ['[Beta]']],
  ])('suggests what matches "%s", anywhere: %s', async (text, wholeString, expected) => {
    const search = await draw<VxSearch>(
      html`<vx-search .searchArray=${['Alpha', 'Beta', 'Gamma <b>']} ?whole-string=${wholeString}></vx-search>`,
    );
    await type(search, text);
    expect(rows(search)).toEqual(expected);
  });

  it('suggests records by two of their fields and takes the first of them', async () => {
    const search = await draw<VxSearch>(
      html`<vx-search
        multiline
        whole-string
        .searchArray=${[
          { id: 'u1', name: 'Ann' },
          { id: 'u2', name: 'Bo' },
        ]}
      ></vx-search>`,
    );
    expect(search.fields).toEqual(['id', 'name']);
    await type(search, 'nn');
    expect(rows(search)).toEqual(['u1 / A[nn]']);
    const events = heard(search, ...names);
    await userEvent.click(part(search, '.searchText')!);
    await calm(search);
    expect({ value: search.value, rows: rows(search), events, hasFocus: search.matches(':focus') }).toEqual({
      value: 'u1',
      rows: [],
      events: ['search'],
      hasFocus: true,
    });
  });

  it('tells which of two records was chosen that write the same', async () => {
    const records = ['S1', 'S2'].map((serial) => ({ number: '10001', serial }));
    const search = await draw<VxSearch>(html`<vx-search multiline .searchArray=${records}></vx-search>`);
    const details: unknown[] = [];
    search.addEventListener('search', (event) => details.push((event as CustomEvent).detail));
    await type(search, '1{ArrowDown}{ArrowDown}{Enter>3/}');
    await userEvent.keyboard('{Enter}');
    expect([search.value, details]).toEqual(['10001', [records[1], null]]);
  });

  it.each([
    ['ANN ', 'u1', 'u1'],
    ['u2', 'u2', 'u2'],
    ['an', 'an', undefined],
    ['Bo', 'Bo', undefined],
  ])('takes what "%s" names alone, without a choice from the list', async (typed, value, chosen) => {
    const people = ['Ann', 'Bo', 'Anna', 'Bo'].map((name, index) => ({ id: `u${index + 1}`, name }));
    const search = await draw<VxSearch>(html`<vx-search multiline whole-string .searchArray=${people}></vx-search>`);
    const asked: unknown[] = [];
    search.addEventListener('search', (event) => asked.push((event as CustomEvent<{ id: string } | null>).detail?.id));
    await type(search, `${typed}{Enter}`);
    expect([search.value, asked]).toEqual([value, [chosen]]);
  });

  it('takes it as the box is left, too, if its page wants that, and not during a look into another window', async () => {
    const search = await draw<VxSearch>(
      html`<vx-search multiline whole-string .searchArray=${[{ id: 'u1', name: 'Ann' }]}></vx-search>`,
    );
    search.addEventListener('focusout', () => search.searchTyped());
    await type(search, 'ann');
    // The browser tells the box of it, which keeps its place.
    part(search, '#searchBox')!.dispatchEvent(new FocusEvent('focusout', { bubbles: true, composed: true }));
    expect(search.value).toBe('ann');
    await userEvent.tab();
    expect(search.value).toBe('u1');
  });

  it('is walked through by the arrow keys and picks with Enter', async () => {
    const search = await draw<VxSearch>(html`<vx-search .searchArray=${['Alpha', 'Alan', 'Beta']}></vx-search>`);
    const events = heard(search, ...names);
    await type(search, 'al');
    const marked: unknown[] = [];
    for (const key of ['ArrowUp', 'ArrowDown', 'ArrowDown']) {
      await userEvent.keyboard(`{${key}}`);
      await calm(search);
      marked.push(part(search, '.marked')?.textContent?.trim());
    }
    expect(marked).toEqual(['Alan', 'Alpha', 'Alan']);
    await userEvent.keyboard('{Enter}');
    await calm(search);
    expect([search.value, rows(search), events]).toEqual(['Alan', [], ['search']]);
    await userEvent.keyboard('{Enter}');
    expect(events).toEqual(['search', 'search']);
  });

  it('leaves asking to the magnifier when told so', async () => {
    const search = await draw<VxSearch>(html`<vx-search icon-search-event .searchArray=${['Alpha']}></vx-search>`);
    const events = heard(search, ...names);
    await type(search, 'a{Enter}{ArrowDown}{Enter}');
    expect([search.value, events]).toEqual(['Alpha', []]);
    await userEvent.click(part(search, 'vx-icon[icon=search]')!);
    expect(events).toEqual(['search']);
  });

  it('tells with every key that nothing matches, and shows what the page has for that', async () => {
    const search = await draw<VxSearch>(
      html`<vx-search .searchArray=${['Alpha']}><p slot="empty">Nobody</p></vx-search>`,
    );
    const events = heard(search, ...names);
    const isShown = (): boolean => search.firstElementChild!.checkVisibility();
    await type(search, 'xy');
    const said = (): string | null => part(search, '[aria-live]')!.textContent;
    expect({ isShown: isShown(), said: said(), events }).toEqual({
      isShown: true,
      said: 'Nobody',
      events: ['noresult', 'noresult'],
    });
    await type(search, '{Backspace}{Backspace}');
    expect({ isShown: isShown(), said: said(), events: events.length }).toEqual({
      isShown: false,
      said: '',
      events: 4,
    });
    expect(events.at(-1)).toBe('clearsearch');
    await type(search, 'x');
    await userEvent.click(document.body, { position: { x: 1, y: 400 } });
    await calm(search);
    expect(isShown()).toBe(false);
  });

  it('is cleared, and tells of every change of its value once', async () => {
    const search = await draw<VxSearch>(html`<vx-search .searchArray=${['Alpha']}></vx-search>`);
    const events = heard(search, 'value-changed', ...names);
    expect(part(search, '#close')).toBeNull();
    await type(search, 'a');
    await userEvent.click(part(search, '#close')!);
    await calm(search);
    expect([search.value, rows(search), part(search, '#close')]).toEqual(['', [], null]);
    search.value = 'b';
    await settled(search);
    expect(events).toEqual(['value-changed', 'clearsearch', 'value-changed', 'value-changed']);
  });

  it('suggests at once what matches a text that was pasted without a key', async () => {
    const search = await draw<VxSearch>(html`<vx-search .searchArray=${['Alpha', 'Beta']}></vx-search>`);
    part(search, '#searchBox')!.focus();
    document.execCommand('insertText', false, 'Bet');
    await calm(search);
    expect(rows(search)).toEqual(['[Bet]a']);
    const box = part<HTMLInputElement>(search, '#searchBox')!;
    for (const [pasted, kept] of [
      [' Alpha ', 'Alpha'],
      ['Anna Berg <anna@example.org>', 'anna@example.org'],
    ] as const) {
      box.value = pasted;
      box.dispatchEvent(new InputEvent('input', { inputType: 'insertFromPaste' }));
      await calm(search);
      expect([search.value, box.value]).toEqual([kept, kept]);
    }
  });

  it('finds what the input method of a Japanese keyboard writes, and leaves its text alone', async () => {
    const search = await draw<VxSearch>(html`<vx-search .searchArray=${['A12', 'B3']}></vx-search>`);
    search.focus();
    const keyboard = cdp() as CDPSession;
    for (const text of ['Ａ', 'Ａ１', 'Ａ１２']) {
      await keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
      await calm(search);
    }
    await keyboard.send('Input.insertText', { text: 'Ａ１２' });
    await calm(search);
    const { value } = part<HTMLInputElement>(search, '#searchBox')!;
    expect([search.value, value, rows(search)]).toEqual(['A12', 'Ａ１２', ['[A12]']]);
  });

  it('closes its list with Escape and with a click elsewhere', async () => {
    const search = await draw<VxSearch>(html`<vx-search .searchArray=${['Alpha']}></vx-search>`);
    await type(search, 'a');
    await userEvent.click(part(search, '#searchBox')!);
    await calm(search);
    expect(rows(search)).toHaveLength(1);
    await userEvent.keyboard('{Escape}');
    await calm(search);
    expect(rows(search)).toHaveLength(0);
    await type(search, 'l');
    expect(rows(search)).toHaveLength(1);
    await userEvent.click(document.body, { position: { x: 1, y: 400 } });
    await calm(search);
    expect(rows(search)).toHaveLength(0);
  });

  it('is left by the first press of the Tab key, since its own keys do what the icons do', async () => {
    const page = await draw(html`<div><vx-search value="Alpha"></vx-search><button>Next</button></div>`);
    page.querySelector('vx-search')!.focus();
    await userEvent.tab();
    expect(document.activeElement?.textContent).toBe('Next');
  });

  it('marks its text at the press that leads into it, if its page wants that, and else only what is chosen there', async () => {
    const search = await draw<VxSearch>(html`<vx-search marks-text value="8 Quay Road"></vx-search>`);
    const box = part<HTMLInputElement>(search, '#searchBox')!;
    const marked = (): string => box.value.slice(box.selectionStart!, box.selectionEnd!).trim();
    const start = { position: { x: 60, y: 10 } };
    const seen: string[] = [];
    for (const press of ['click', 'click', 'dblClick'] as const) {
      await userEvent[press](box, start);
      seen.push(marked());
    }
    search.focus();
    box.blur();
    await userEvent.dblClick(box, start);
    expect([...seen, marked()]).toEqual(['8 Quay Road', '', '8', '8']);
  });

  it('can be entered when the page has emptied it by null', async () => {
    const search = await draw<VxSearch>(html`<vx-search .value=${null} .searchArray=${['Alpha']}></vx-search>`);
    const faults: string[] = [];
    const note = (event: ErrorEvent): void => {
      event.preventDefault();
      faults.push(event.message);
    };
    window.addEventListener('error', note);
    search.focus();
    window.removeEventListener('error', note);
    expect(faults).toEqual([]);
  });
});
