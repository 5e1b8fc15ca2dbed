import { html } from 'lit';
import { page, userEvent } from 'vitest/browser';
import type { VxMenuItem } from '../../overlays/menu-item/vx-menu-item';
import { draw, heard, settled } from '../testing';
import type { VxDropdown } from './vx-dropdown';
import '../../overlays/modal/vx-modal';
import './vx-dropdown';

const greek = html`
  <p>Letters</p>
  <vx-menu-item label="Alpha" value="a"></vx-menu-item>
  <vx-menu-item label="Beta" value="b"></vx-menu-item>
  <vx-menu-item label="Gamma" value="c"></vx-menu-item>
`;
const plain = html`
  <p>Letters</p>
  <vx-menu-item label="Alpha"></vx-menu-item>
  <vx-menu-item label="Beta"></vx-menu-item>
`;

const options = (dropdown: VxDropdown): VxMenuItem[] => [...dropdown.querySelectorAll('vx-menu-item')];
const marked = (dropdown: VxDropdown): string[] =>
  options(dropdown).flatMap(({ active, label }) => (active ? [label] : []));
const field = (dropdown: VxDropdown) => dropdown.shadowRoot!.querySelector('vx-input-text')!;
const box = (dropdown: VxDropdown) => field(dropdown).shadowRoot!.querySelector<HTMLInputElement>('#input')!;
const list = (dropdown: VxDropdown) => dropdown.shadowRoot!.querySelector<HTMLElement>('.list')!;

/** Options, dropdown and panel answer one another; the panel opens with the next frame. */
async function calm(dropdown: VxDropdown): Promise<void> {
  for (let round = 0; round < 3; round += 1) {
    for (const element of [...options(dropdown), field(dropdown), dropdown]) await settled(element);
  }
  await new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));
}

async function open(template: unknown): Promise<VxDropdown> {
  const dropdown = await draw<VxDropdown>(template);
  await calm(dropdown);
  return dropdown;
}

async function press(dropdown: VxDropdown, ...keys: string[]): Promise<void> {
  for (const key of keys) {
    await userEvent.keyboard(key);
    await calm(dropdown);
  }
}

async function choose(dropdown: VxDropdown, index: number): Promise<void> {
  if (!dropdown.active) await userEvent.click(dropdown);
  await calm(dropdown);
  await userEvent.click(options(dropdown)[index]!);
  await calm(dropdown);
}

describe('vx-dropdown', () => {
  it.each([
    [undefined, 'b'],
    ['value', 'b'],
    ['label', 'Beta'],
  ])('takes the text of the chosen option, display %s', async (display, expected) => {
    const dropdown = await open(html`<vx-dropdown .display=${display}>${greek}</vx-dropdown>`);
    const events = heard(dropdown, 'value-changed');
    await choose(dropdown, 1);
    expect({
      value: dropdown.value,
      box: box(dropdown).value,
      active: dropdown.active,
      marked: marked(dropdown),
    }).toEqual({ value: expected, box: expected, active: false, marked: ['Beta'] });
    await choose(dropdown, 1);
    expect({ value: dropdown.value, active: dropdown.active, marked: marked(dropdown) }).toEqual({
      value: expected,
      active: false,
      marked: ['Beta'],
    });
    expect(events).toHaveLength(1);
    await choose(dropdown, 0);
    expect(marked(dropdown)).toEqual(['Alpha']);
  });

  it('marks the option that a written value stands for, and none for an unknown or empty one', async () => {
    const dropdown = await open(html`<vx-dropdown icon="edit">${plain}</vx-dropdown>`);
    const seen: unknown[] = [];
    for (const value of ['Beta', 'Delta', 'Alpha', '']) {
      dropdown.value = value;
      await calm(dropdown);
      seen.push(marked(dropdown));
    }
    expect(seen).toEqual([[], [], ['Alpha'], []]);
    expect(dropdown.icon).toBeUndefined();
    await choose(dropdown, 0);
    expect(dropdown.value).toBe('Alpha');
  });

  it('warns once of options that cannot be told apart', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    await open(
      html`<vx-dropdown value="A"
        ><vx-menu-item label="A"></vx-menu-item><vx-menu-item label="A"></vx-menu-item
      ></vx-dropdown>`,
    );
    expect(
      warn.mock.calls.filter(([text]) => /^Multiple menu-items .* used\.\n {8}If not/.test(String(text))),
    ).toHaveLength(1);
  });

  it('lets the page make the first choice by marking an option', async () => {
    const dropdown = await open(
      html`<vx-dropdown value=""><vx-menu-item label="Call" icon="phone" active></vx-menu-item></vx-dropdown>`,
    );
    expect([dropdown.value, dropdown.icon]).toEqual(['Call', 'phone']);
  });

  it('is left once its list has closed, whichever way', async () => {
    const box = await draw(html`<div><button>Before</button><vx-dropdown>${plain}</vx-dropdown></div>`);
    const dropdown = box.querySelector('vx-dropdown')!;
    const left: unknown[] = [];
    dropdown.addEventListener('blur', () => left.push(dropdown.value));
    const told: number[] = [];
    for (const leave of [
      () => press(dropdown, '{Tab}'),
      () => userEvent.click(box.querySelector('button')!),
      () => userEvent.click(options(dropdown)[1]!),
    ]) {
      dropdown.focus();
      await press(dropdown, '{Enter}', '{ArrowDown}', '{ArrowDown}');
      // A press beside the options, as on the scrollbar.
      await userEvent.click(dropdown.querySelector('p')!);
      told.push(left.length);
      await leave();
      await calm(dropdown);
      box.querySelector('button')!.focus();
      told.push(left.length);
    }
    expect([told, left]).toEqual([
      [0, 1, 1, 2, 2, 3],
      [undefined, undefined, 'Beta'],
    ]);
  });

  it.each(['{Enter>}{Tab}{/Enter}', '{ >}{Tab}{/ }'])('takes an option from quick hands: %s', async (keys) => {
    const dropdown = await open(html`<vx-dropdown>${plain}</vx-dropdown>`);
    dropdown.focus();
    await press(dropdown, '{Enter}', '{ArrowDown}', '{ArrowDown}', keys);
    expect(dropdown).toMatchObject({ value: 'Beta', active: false });
  });

  it('collects several options in the order of their choice', async () => {
    const dropdown = await open(html`<vx-dropdown multi-select>${plain}</vx-dropdown>`);
    expect(options(dropdown).map(({ checkbox }) => checkbox)).toEqual([true, true]);
    const values: unknown[] = [];
    for (const index of [1, 0, 1]) {
      await choose(dropdown, index);
      values.push(dropdown.value, dropdown.active);
    }
    expect(values).toEqual(['Beta', true, 'Beta,Alpha', true, 'Alpha', true]);
    await press(dropdown, '{ArrowDown}', '{ArrowDown}', '{Enter}');
    expect(dropdown).toMatchObject({ value: 'Alpha,Beta', active: true });
    await userEvent.click(document.body, { position: { x: 1, y: 1 } });
    await calm(dropdown);
    expect(dropdown.active).toBe(false);
  });

  it('filters while the user types, and chooses what is spelled out', async () => {
    const dropdown = await open(html`<vx-dropdown editable>${plain}</vx-dropdown>`);
    const shown = (): string[] =>
      [...dropdown.children]
        .filter((child) => child.checkVisibility())
        .map((child) => child.getAttribute('label') ?? 'p');
    await userEvent.click(dropdown);
    await calm(dropdown);
    await press(dropdown, 'ET');
    expect([shown(), dropdown.value, marked(dropdown)]).toEqual([['Beta'], 'ET', []]);
    await userEvent.clear(box(dropdown));
    await press(dropdown, 'beta');
    expect({ shown: shown(), marked: marked(dropdown), active: dropdown.active }).toEqual({
      shown: ['Beta'],
      marked: [],
      active: true,
    });
    await userEvent.clear(box(dropdown));
    await press(dropdown, 'Beta');
    expect({ marked: marked(dropdown), active: dropdown.active }).toEqual({ marked: ['Beta'], active: false });
    expect(dropdown.querySelector('.hidden')).toBeNull();

    await userEvent.click(field(dropdown).shadowRoot!.querySelector('#clear')!);
    await calm(dropdown);
    expect({ value: dropdown.value, marked: marked(dropdown), active: dropdown.active }).toEqual({
      value: '',
      marked: [],
      active: false,
    });
  });

  it('stays open when the page writes another value', async () => {
    const dropdown = await open(html`<vx-dropdown value="a">${greek}</vx-dropdown>`);
    await userEvent.click(dropdown);
    dropdown.value = 'b';
    await calm(dropdown);
    expect({ marked: marked(dropdown), active: dropdown.active }).toEqual({ marked: ['Beta'], active: true });
  });

  it('says when no option matches', async () => {
    const dropdown = await open(html`<vx-dropdown editable>${plain}</vx-dropdown>`);
    const said = (): string | null => dropdown.shadowRoot!.querySelector('[aria-live]')!.textContent;
    await userEvent.tab();
    await press(dropdown, 'x');
    await vi.waitUntil(said, { timeout: 3000 });
    await press(dropdown, '{Escape}');
    expect(said()).toBe('');
  });

  it('goes by typing to the first option that begins so, also among those that begin with a sign', async () => {
    const codes = ['+1', '+49', '+91', '+91 2'].map((label) => html`<vx-menu-item label=${label}></vx-menu-item>`);
    const dropdown = await open(html`<vx-dropdown>${codes}</vx-dropdown>`);
    await userEvent.tab();
    await press(dropdown, '9');
    expect({ active: dropdown.active, label: (document.activeElement as VxMenuItem).label }).toEqual({
      active: true,
      label: '+91',
    });
    await press(dropdown, '{Enter}');
    expect(dropdown).toMatchObject({ value: '+91', active: false });
    await userEvent.keyboard('91 2');
    await calm(dropdown);
    await press(dropdown, '{Enter}');
    expect(dropdown.value).toBe('+91 2');

    // A Persian keyboard.
    for (const key of '۴۹') dropdown.dispatchEvent(new KeyboardEvent('keydown', { key }));
    await calm(dropdown);
    await press(dropdown, '{Enter}');
    expect(dropdown.value).toBe('+49');
  });

  describe('with the names of countries', () => {
    const names = ['France', 'Kiribati', 'United Arab Emirates', 'United Kingdom', 'United States'];
    const countries = html`<vx-dropdown value="Kiribati">
        ${names.map((name) => html`<vx-menu-item label=${name}></vx-menu-item>`)}</vx-dropdown
      ><button style="position: fixed; right: 0; bottom: 0">Next</button>`;

    // However busy the machine is, no letter comes so late that it begins a new word.
    beforeEach(() => void vi.spyOn(Event.prototype, 'timeStamp', 'get').mockReturnValue(0));
    afterEach(() => void vi.restoreAllMocks());

    it.each([
      ['United Kingdom{Enter}', 'United Kingdom'],
      ['United Kingdom{Tab}', 'United Kingdom'],
      ['united s{Tab}', 'United States'],
      ['France {Tab}', 'France'],
      ['f{Enter}', 'France'],
      ['uu{Tab}', 'United Kingdom'],
      ['uuuu{Tab}', 'United Arab Emirates'],
      ['e{Tab}', 'United Arab Emirates'],
      ['k{Tab}', 'Kiribati'],
      ['king{Tab}', 'United Kingdom'],
      ['Frankreich{Tab}', 'Kiribati'],
      ['France{Escape}', 'Kiribati'],
      ['France{ArrowDown}{Tab}', 'Kiribati'],
    ])('chooses by %s', async (keys, value) => {
      for (const isSlow of [true, false]) {
        const dropdown = await open(countries);
        const clicks = vi.fn();
        dropdown.addEventListener('clicked', clicks);
        await userEvent.tab();
        // Nobody closes a list before it shows.
        if (isSlow || keys.endsWith('{Escape}')) await press(dropdown, ...keys.match(/{\w+}|./g)!);
        else await userEvent.keyboard(keys);
        await calm(dropdown);
        expect({ isSlow, value: dropdown.value, active: dropdown.active }).toEqual({ isSlow, value, active: false });
        expect(clicks).toHaveBeenCalledTimes(value === 'Kiribati' ? 0 : 1);
        if (keys.endsWith('{Tab}')) expect(document.activeElement?.textContent).toBe('Next');
      }
    });

    it.each(['vx-menu-item:nth-of-type(4)', 'vx-dropdown', 'button'])(
      'takes what was typed by a click on %s',
      async (place) => {
        const dropdown = await open(countries);
        await userEvent.tab();
        await press(dropdown, ...'United Kingdom');
        await userEvent.click(document.querySelector(place)!, { position: { x: 1, y: 1 } });
        await calm(dropdown);
        expect(dropdown).toMatchObject({ value: 'United Kingdom', active: false });
      },
    );
  });

  it('takes typing right after Tab where it is editable, and Enter chooses the first that begins so', async () => {
    const dropdown = await open(html`<vx-dropdown editable>${greek}</vx-dropdown>`);
    await userEvent.tab();
    await press(dropdown, 'ga');
    expect(dropdown.value).toBe('ga');
    await press(dropdown, '{Enter}');
    expect({ value: dropdown.value, marked: marked(dropdown), active: dropdown.active }).toEqual({
      value: 'c',
      marked: ['Gamma'],
      active: false,
    });
  });

  it('is opened, walked through and closed by keys', async () => {
    const dropdown = await open(html`<vx-dropdown>${greek}</vx-dropdown>`);
    const reached = (): string | undefined => (document.activeElement as VxMenuItem).label;
    dropdown.focus();
    await press(dropdown, '{ArrowDown}');
    expect({ active: dropdown.active, focus: dropdown.querySelector('.focus') }).toEqual({ active: true, focus: null });
    const steps: unknown[] = [];
    for (const key of ['{ArrowUp}', '{ArrowDown}', '{End}', '{Home}', '{ArrowDown}']) {
      await press(dropdown, key);
      steps.push(reached());
    }
    expect(steps).toEqual(['Gamma', 'Alpha', 'Gamma', 'Alpha', 'Beta']);
    await press(dropdown, '{Enter}');
    expect({ value: dropdown.value, active: dropdown.active, hasFocus: dropdown.matches(':focus') }).toEqual({
      value: 'b',
      active: false,
      hasFocus: true,
    });
    await press(dropdown, ' ');
    expect(dropdown.active).toBe(true);
    await press(dropdown, '{Escape}');
    expect({ active: dropdown.active, hasFocus: dropdown.matches(':focus') }).toEqual({
      active: false,
      hasFocus: true,
    });
  });

  it('passes over the options that the page hides', async () => {
    const dropdown = await open(html`<vx-dropdown>${greek}</vx-dropdown>`);
    options(dropdown)[1]!.hidden = true;
    await userEvent.tab();
    await press(dropdown, '{ArrowDown}', '{ArrowDown}', '{ArrowDown}');
    expect((document.activeElement as VxMenuItem).label).toBe('Gamma');
  });

  it('goes on from the chosen option, and is left by one Tab, whether its list is open or not', async () => {
    const dropdown = await open(html`<vx-dropdown value="b">${greek}</vx-dropdown><button>Next</button>`);
    const next = (): unknown[] => [dropdown.value, dropdown.active, document.activeElement?.textContent];
    await userEvent.tab();
    await press(dropdown, '{Enter}', '{ArrowDown}', '{Enter}', '{Tab}');
    expect(next()).toEqual(['c', false, 'Next']);
    await userEvent.tab({ shift: true });
    await press(dropdown, '{Enter}', '{ArrowUp}', '{Tab}');
    expect(next()).toEqual(['c', false, 'Next']);
  });

  // Chromium finds the next field even from an option that is gone; Firefox and WebKit go on from what has the focus.
  it.each(['{Tab}', '{Shift>}{Tab}{/Shift}'])('has the focus when %s leads on from a typed option', async (key) => {
    const dropdown = await open(html`<vx-dropdown>${greek}</vx-dropdown>`);
    dropdown.focus();
    await press(dropdown, 'g');
    const focused = new Promise((resolve) => {
      window.addEventListener('keydown', ({ code }) => code === 'Tab' && resolve(document.activeElement));
    });
    await userEvent.keyboard(key);
    expect(await focused).toBe(dropdown);
    expect(dropdown.value).toBe('c');
  });

  it.each([
    ['readonly', html`<vx-dropdown readonly value="a">${greek}</vx-dropdown>`],
    ['disabled', html`<vx-dropdown disabled value="a">${greek}</vx-dropdown>`],
  ])('stays closed while %s', async (_name, template) => {
    const dropdown = await open(template);
    expect(getComputedStyle(dropdown).pointerEvents).toBe('none');
    await userEvent.tab();
    await press(dropdown, '{Enter}', ' ', '{ArrowDown}');
    expect(dropdown.active).toBeFalsy();
  });

  it('stays open while the window changes its size, as by the keyboard of a phone, until the field is out of sight', async () => {
    const dropdown = await open(
      html`<vx-dropdown>${greek}</vx-dropdown>
        <div style="height: 3000px"></div>`,
    );
    dropdown.active = true;
    await calm(dropdown);
    await page.viewport(700, 500);
    window.scrollTo(0, 20);
    await calm(dropdown);
    const { left, width, bottom } = dropdown.getBoundingClientRect();
    expect(list(dropdown).getBoundingClientRect()).toMatchObject({ left, width, top: bottom });
    window.scrollTo(0, 500);
    await vi.waitFor(() => expect(dropdown.active).toBe(false));
    window.scrollTo(0, 0);
    await page.viewport(1440, 900);
  });

  it('scrolls its list in a window that is too low for it', async () => {
    await page.viewport(844, 150);
    const dropdown = await open(html`<vx-dropdown>${greek}</vx-dropdown>`);
    await userEvent.click(dropdown);
    await calm(dropdown);
    const { clientHeight, scrollHeight } = list(dropdown);
    expect(clientHeight).toBeLessThan(scrollHeight);
    expect(list(dropdown).getBoundingClientRect().bottom).toBeLessThanOrEqual(innerHeight);
    await page.viewport(1440, 900);
  });

  it('closes its list when a question comes up, and has the focus again after the answer', async () => {
    const dropdown = await open(html`<vx-dropdown>${greek}</vx-dropdown>`);
    const question = document.createElement('vx-modal');
    document.body.append(question);
    await userEvent.click(dropdown);
    await calm(dropdown);
    question.visible = true;
    await calm(dropdown);
    expect([dropdown.active, list(dropdown).checkVisibility()]).toEqual([false, false]);
    question.visible = false;
    await question.updateComplete;
    expect(document.activeElement).toBe(dropdown);
    question.remove();
  });

  it('opens at what is ticked, and goes on from there, also where that cannot be changed', async () => {
    const many = Array.from(
      { length: 50 },
      (_, index) =>
        html`<vx-menu-item label=${index} ?active=${index === 30} ?disabled=${index === 30}></vx-menu-item>`,
    );
    const dropdown = await open(html`<vx-dropdown multi-select>${many}</vx-dropdown>`);
    for (const [key, label] of [
      ['{ArrowDown}', '31'],
      ['{ArrowUp}', '29'],
    ] as const) {
      dropdown.focus();
      await press(dropdown, '{Enter}');
      expect(list(dropdown).scrollTop).toBeGreaterThan(0);
      await press(dropdown, key);
      expect((document.activeElement as VxMenuItem).label).toBe(label);
      await press(dropdown, '{Escape}');
    }
  });

  it.each([
    ['s', 120],
    ['m', 144],
  ])('shows so many options as told at scale %s, with the chosen one in the middle', async (scale, height) => {
    const many = Array.from({ length: 500 }, (_, index) => html`<vx-menu-item label=${index}></vx-menu-item>`);
    const dropdown = await open(html`<vx-dropdown vx-scale=${scale} items="3" value="300">${many}</vx-dropdown>`);
    const isDrawn = (index: number): boolean => options(dropdown)[index]!.shadowRoot!.querySelector('.row') !== null;
    expect([300, 499].map(isDrawn)).toEqual([true, false]);
    dropdown.active = true;
    await calm(dropdown);
    await vi.waitUntil(() => isDrawn(499));
    const outer = list(dropdown).getBoundingClientRect();
    const inner = options(dropdown)[300]!.getBoundingClientRect();
    expect([outer.height, outer.width]).toEqual([height, dropdown.offsetWidth]);
    expect(Math.abs(inner.top - outer.top - height / 3)).toBeLessThan(2);
  });
});
