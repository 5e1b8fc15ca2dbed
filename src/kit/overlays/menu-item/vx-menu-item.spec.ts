import { userEvent } from 'vitest/browser';
import './vx-menu-item';
import type { VxMenuItem } from './vx-menu-item';

async function draw(markup: string): Promise<VxMenuItem[]> {
  document.body.innerHTML = `<div>${markup}</div>`;
  const items = [...document.querySelectorAll('vx-menu-item')];
  await settled();
  return items;
}

async function settled(): Promise<void> {
  for (let round = 0; round < 3; round++) {
    for (const item of document.querySelectorAll('vx-menu-item')) await item.updateComplete;
  }
}

function hear(item: VxMenuItem): string[] {
  const heard: string[] = [];
  for (const name of ['clicked', 'active-changed', 'menu-item-active', 'expand', 'collapse', 'click']) {
    item.addEventListener(name, () => heard.push(name));
  }
  return heard;
}

const focused = () => document.activeElement?.id;
const row = (item: VxMenuItem) => item.shadowRoot!.querySelector<HTMLElement>('.row')!;

afterEach(() => void (document.body.innerHTML = ''));

describe('vx-menu-item', () => {
  it('tells a choice by the user from one by the page', async () => {
    const [item] = (await draw('<vx-menu-item label="View" icon="user"></vx-menu-item>')) as [VxMenuItem];
    const heard = hear(item);
    const onList: string[] = [];
    item.parentElement!.addEventListener('menu-item-active', ({ type }) => onList.push(type));
    const details: unknown[] = [];
    item.addEventListener('clicked', (event) => details.push((event as CustomEvent).detail, item.active));
    item.addEventListener('active-changed', () => details.push(item.clicked));
    row(item).click();
    await settled();
    expect(heard).toEqual(['clicked', 'click', 'active-changed']);
    expect(details).toEqual([{ label: 'View', icon: 'user' }, undefined, true]);
    item.active = false;
    await settled();
    item.active = true;
    await settled();
    expect([...heard.slice(3), ...onList]).toEqual([
      'active-changed',
      'active-changed',
      ...Array(2).fill('menu-item-active'),
    ]);
  });

  it.each([
    ['Enter', '', ['clicked', 'click', 'active-changed']],
    [' ', '', ['clicked', 'click', 'active-changed']],
    [' ', 'checkbox', ['clicked', 'click', 'active-changed']],
    ['Enter', 'checkbox', []],
    ['Enter', 'disabled', []],
  ])('is pressed by the key "%s" %s like by the pointer', async (key, attribute, expected) => {
    const [item] = (await draw(`<vx-menu-item ${attribute}></vx-menu-item>`)) as [VxMenuItem];
    const heard = hear(item);
    item.focus();
    await userEvent.keyboard(key === 'Enter' ? '{Enter}' : key);
    await settled();
    expect(heard).toEqual(expected);
  });

  it('leaves keys and clicks of nested items and of controls to them', async () => {
    const [outer, inner] = (await draw(`
      <vx-menu-item id="outer" expanded>
        <button slot="functions">Edit</button>
        <vx-menu-item id="inner"></vx-menu-item>
      </vx-menu-item>
    `)) as [VxMenuItem, VxMenuItem];
    row(inner).click();
    document.querySelector('button')!.focus();
    await userEvent.keyboard(' ');
    await settled();
    expect({ chapter: outer.chapter, active: inner.active }).toEqual({ chapter: true, active: true });
    inner.focus();
    await userEvent.keyboard('{Enter}');
    expect(inner.active).toBe(false);
  });

  it('is walked through, opened and closed by the arrow keys', async () => {
    const [first] = (await draw(`
      <vx-menu-item id="first"><vx-menu-item id="one"></vx-menu-item><vx-menu-item id="two"></vx-menu-item></vx-menu-item>
      <vx-menu-item id="second" disabled></vx-menu-item>
      <vx-menu-item id="third"></vx-menu-item>
    `)) as [VxMenuItem];
    const heard = hear(first);
    first.focus();
    const steps: [string, string][] = [
      ['ArrowDown', 'third'],
      ['ArrowUp', 'first'],
      ['ArrowRight', 'first'],
      ['ArrowRight', 'one'],
      ['End', 'first'],
      ['ArrowDown', 'one'],
      ['Home', 'two'],
      ['ArrowDown', 'two'],
      ['ArrowLeft', 'first'],
      ['ArrowLeft', 'first'],
    ];
    for (const [key, expected] of steps) {
      await userEvent.keyboard(`{${key}}`);
      await settled();
      expect([key, focused()]).toEqual([key, expected]);
    }
    expect(heard).toEqual(['expand', 'collapse']);
    expect(first.expanded).toBe(false);
  });

  it('says what it is and how it stands, in whatever it is listed', async () => {
    const described: unknown[] = [];
    for (const role of ['menu', 'listbox', 'list']) {
      document.body.innerHTML = `<div role="${role}">
        <vx-menu-item label="Open" active></vx-menu-item>
        <vx-menu-item label="More"></vx-menu-item>
      </div>`;
      await settled();
      for (const { role, ariaLabel, ariaSelected, ariaCurrent } of document.querySelectorAll('vx-menu-item')) {
        described.push([role, ariaLabel, ariaSelected, ariaCurrent]);
      }
    }
    expect(described).toEqual([
      ['menuitem', null, null, 'true'],
      ['menuitem', null, null, null],
      ['option', null, 'true', null],
      ['option', null, 'false', null],
      ['listitem', 'Open', null, 'true'],
      ['listitem', 'More', null, null],
    ]);
    const [chapter] = (await draw('<vx-menu-item role="menuitem"><vx-menu-item></vx-menu-item></vx-menu-item>')) as [
      VxMenuItem,
    ];
    expect(chapter.ariaExpanded).toBe('false');
    chapter.expanded = true;
    await settled();
    expect(chapter.ariaExpanded).toBe('true');
  });

  it('is one stop of the Tab key with the others of a list box, whichever come and go', async () => {
    document.body.innerHTML = `<button id="before"></button><div role="listbox">
      <vx-menu-item id="one"></vx-menu-item><vx-menu-item id="two"></vx-menu-item><vx-menu-item id="three"></vx-menu-item>
    </div><button id="after"></button>`;
    await settled();
    document.getElementById('before')!.focus();
    const two = document.getElementById('two') as VxMenuItem;
    const stops: unknown[] = [];
    const press = async (...keys: string[]): Promise<void> => {
      for (const key of keys) {
        await userEvent.keyboard(key);
        stops.push(focused());
      }
    };
    await press('{Tab}', '{ArrowDown}', '{ArrowDown}', '{Tab}', '{Shift>}{Tab}{/Shift}', '{Shift>}{Tab}{/Shift}');
    two.active = true;
    await settled();
    await press('{Tab}', '{Tab}');
    two.remove();
    await settled();
    await press('{Shift>}{Tab}{/Shift}');
    expect(stops).toEqual(['one', 'two', 'three', 'after', 'three', 'before', 'two', 'after', 'one']);
  });

  it('cannot be reached within something closed', async () => {
    const [, inner] = (await draw(`
      <vx-menu-item expanded><vx-menu-item></vx-menu-item></vx-menu-item>
    `)) as [VxMenuItem, VxMenuItem];
    inner.focus();
    expect(inner.matches(':focus')).toBe(true);
    inner.blur();
    document.querySelector('div')!.style.visibility = 'hidden';
    inner.focus();
    expect(inner.matches(':focus')).toBe(false);
  });

  it('changes no other element of the page when Tab leaves the list', async () => {
    const [item] = (await draw('<vx-menu-item></vx-menu-item><p id="plain"></p>')) as [VxMenuItem];
    item.focus();
    await userEvent.keyboard('{Tab}');
    expect(document.getElementById('plain')!.outerHTML).toBe('<p id="plain"></p>');
  });

  it('lines its label up with those of chapters', async () => {
    await draw(`
      <vx-menu-item label="Plain"></vx-menu-item>
      <vx-menu-item label="Chapter" expanded>
        <vx-menu-item label="Nested plain"></vx-menu-item>
        <vx-menu-item label="Nested chapter"><vx-menu-item></vx-menu-item></vx-menu-item>
      </vx-menu-item>
    `);
    const left = (label: string) =>
      document
        .querySelector(`[label="${label}"]`)!
        .shadowRoot!.querySelector('.menu-item-label')!
        .getBoundingClientRect().left;
    expect(left('Plain')).toBe(left('Chapter'));
    expect(left('Nested plain')).toBe(left('Nested chapter'));
    expect(left('Nested plain') - left('Chapter')).toBe(24);
  });

  it('hands its disabled state to all it holds', async () => {
    const [outer, inner] = (await draw(`
      <vx-menu-item><vx-menu-item disabled></vx-menu-item><button slot="functions"></button></vx-menu-item>
    `)) as [VxMenuItem, VxMenuItem];
    expect(inner.disabled).toBe(true);
    const states: unknown[] = [];
    for (const disabled of [true, false]) {
      outer.disabled = disabled;
      await settled();
      states.push(inner.disabled, document.querySelector('button')!.disabled);
    }
    expect(states).toEqual([true, true, false, false]);
  });
});
