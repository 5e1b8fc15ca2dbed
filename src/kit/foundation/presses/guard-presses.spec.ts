import { page as viewport, userEvent } from 'vitest/browser';
import '../../pickers/timepicker/vx-timepicker';
import '../dropdown/vx-dropdown';
import { guardPresses } from './guard-presses';

guardPresses();

const wait = (time: number) => new Promise((done) => setTimeout(done, time));

const pressed: string[] = [];
document.addEventListener('click', ({ target }) => pressed.push((target as HTMLElement).id));

async function draw(markup: string): Promise<void> {
  document.body.innerHTML = markup;
  document.body.style.margin = '0';
  await wait(900);
  pressed.length = 0;
}

/** Does something as if it were that time: a busy machine is slow. */
async function at(time: number, act: () => Promise<void>): Promise<void> {
  const clock = vi.spyOn(Event.prototype, 'timeStamp', 'get').mockReturnValue(time);
  await act();
  clock.mockRestore();
}

const pressAt = (time: number, element: Element, position?: { x: number; y: number }): Promise<void> =>
  at(time, () => userEvent.click(element, { position }));

/** Presses what lies there now, however new it is. */
async function press(id: string, time?: number): Promise<void> {
  const element = document.getElementById(id)!;
  await (time === undefined ? userEvent.click(element) : pressAt(time, element));
}

const row = (id: string) => `<button id="${id}" style="display: block; width: 200px; height: 60px">${id}</button>`;

describe('a press by pointer', () => {
  // The first test: it needs a page that has shown nothing yet.
  it('counts at once for the first thing that can be pressed, but never for what it opens', async () => {
    document.body.innerHTML = row('a');
    await wait(100);
    document.getElementById('a')!.addEventListener('click', ({ target }) => {
      (target as HTMLElement).insertAdjacentHTML('beforebegin', row('new'));
    });
    const first = performance.now();
    await press('a', first);
    await wait(300);
    await press('new', first + 300);
    expect(pressed).toEqual(['a']);
  });

  it('always counts for what was there before, however quickly it comes', async () => {
    await draw(row('a') + row('b') + row('c'));
    for (const id of ['a', 'a', 'b', 'c', 'a', 'a']) await press(id);
    expect(pressed).toEqual(['a', 'a', 'b', 'c', 'a', 'a']);
  });

  it('counts right after another one in a page that is higher than the parts it lies in', async () => {
    await draw(`<div style="height: 10px"><p style="height: 2000px"></p>${row('a') + row('b')}</div>`);
    const [a, b] = ['a', 'b'].map((id) => document.getElementById(id)!);
    b!.scrollIntoView({ block: 'end' });
    await wait(900);
    a!.addEventListener('click', () => a!.append('!'));
    await press('a');
    await wait(60);
    await press('b');
    expect(pressed).toEqual(['a', 'b']);
  });

  it('counts right after another one where something had moved unwatched before', async () => {
    await draw(`<div id="frame">${row('a') + row('b')}</div>`);
    const inner = document.getElementById('frame')!.attachShadow({ mode: 'open' });
    inner.innerHTML = '<slot></slot>';
    await wait(900);
    inner.innerHTML = '<p style="height: 90px"></p><slot></slot>';
    await wait(700);
    document.getElementById('a')!.addEventListener('click', ({ target }) => (target as HTMLElement).append('!'));
    await press('a');
    await wait(60);
    await press('b');
    expect(pressed).toEqual(['a', 'b']);
  });

  it.each([100, 350, 600])('never reaches what has taken the place of the last one, %i ms later', async (time) => {
    await draw(row('a') + row('b') + row('c'));
    const first = performance.now();
    await press('a', first);
    document.getElementById('a')!.remove();
    await wait(time);
    await press('b', first + time);
    expect(pressed).toEqual(['a']);
    await wait(900);
    await press('b');
    expect(pressed).toEqual(['a', 'b']);
  });

  it('never reaches what the first one has uncovered', async () => {
    await draw(`${row('a')}<div id="layer" popover="manual" style="inset: 0 auto auto 0">${row('b')}</div>`);
    const layer = document.getElementById('layer')!;
    layer.showPopover();
    layer.addEventListener('click', () => layer.hidePopover());
    await wait(900);
    const first = performance.now();
    await press('b', first);
    await press('a', first + 150);
    expect(pressed).toEqual(['b']);
    await wait(900);
    await press('a');
    expect(pressed).toEqual(['b', 'a']);
  });

  it('never reaches it by a third one either', async () => {
    await draw(row('a') + row('b') + row('c'));
    const first = performance.now();
    await press('a', first);
    document.getElementById('a')!.remove();
    await wait(200);
    await press('b', first + 200);
    await wait(600);
    await press('b', first + 850);
    expect(pressed).toEqual(['a']);
  });

  it('waits for what has moved by itself, and for nothing beside it', async () => {
    await draw(row('a') + row('b') + row('c'));
    document.getElementById('c')!.insertAdjacentHTML('beforebegin', row('new'));
    await press('c', performance.now());
    await press('a');
    expect(pressed).toEqual(['a']);
    await wait(700);
    await press('c');
    expect(pressed).toEqual(['a', 'c']);
  });

  it('waits for what begins to slide only after a while', async () => {
    await draw(row('a') + row('b'));
    const sliding = document.getElementById('b')!;
    sliding.style.transition = 'translate 100ms 300ms';
    sliding.style.translate = '0 60px';
    const start = performance.now();
    await wait(700);
    await press('b', start + 700);
    expect(pressed).toEqual([]);
  });

  it('waits for what has moved as a phone was turned', async () => {
    await draw(`<div id="frame" style="position: fixed; bottom: 0">${row('a')}</div>`);
    const [width, height] = [window.innerWidth, window.innerHeight];
    await viewport.viewport(width, height - 90);
    await press('a', performance.now());
    expect(pressed).toEqual([]);
    await wait(900);
    await press('a');
    expect(pressed).toEqual(['a']);
    await viewport.viewport(width, height);
  });

  it('never reaches what has taken the place of the last one, though the hand trembled', async () => {
    await draw(row('a') + row('b') + row('c'));
    const a = document.getElementById('a')!;
    a.addEventListener('click', () => a.remove());
    const tremble = () => window.dispatchEvent(new PointerEvent('pointermove', { buttons: 1 }));
    window.addEventListener('pointerdown', tremble, { once: true });
    const first = performance.now();
    await press('a', first);
    await wait(100);
    await press('b', first + 100);
    expect(pressed).toEqual(['a']);
  });

  it('counts right after somebody has scrolled, and in a field that has just opened', async () => {
    await draw(
      `<div id="list" style="height: 150px; overflow: auto">${row('a') + row('b') + row('c') + row('d')}</div>`,
    );
    document.getElementById('list')!.scrollTop = 90;
    await press('d');
    document.body.insertAdjacentHTML('beforeend', '<input id="field" /><vx-timepicker id="time"></vx-timepicker>');
    await press('field');
    await press('time');
    expect(pressed).toEqual(['d', 'field', 'time']);
    // Refused, the time would be typed into the field before.
    expect(document.activeElement?.id).toBe('time');
  });

  it.each(['button role="option"', 'vx-dropdown'])(
    'counts for a %s that somebody has aimed at in what has just opened, but not on its way',
    async (tag) => {
      const entries = ['x', 'y'].map((id) => row(id).replaceAll('button', tag)).join('');
      await draw(row('a') + `<div id="list" hidden>${entries}</div>`);
      const list = document.getElementById('list')!;
      document.getElementById('a')!.addEventListener('click', () => (list.hidden = false));
      await press('a');
      await wait(250);
      await press('y');
      expect(pressed).toEqual(['a', 'y']);
      const gone = performance.now();
      document.getElementById('x')!.remove();
      await wait(250);
      await pressAt(gone + 250, list, { x: 150, y: 50 });
      expect(pressed).toEqual(['a', 'y']);
    },
  );

  it('counts for the near neighbour of the last one', async () => {
    await draw((row('a') + row('b')).replaceAll('60px', '8px; padding: 0'));
    for (const id of ['a', 'b', 'a']) await press(id);
    expect(pressed).toEqual(['a', 'b', 'a']);
  });

  it('leaves clicks by script alone', async () => {
    await draw('');
    document.body.innerHTML = row('a');
    document.getElementById('a')!.click();
    expect(pressed).toEqual(['a']);
  });
});

describe('a press by key', () => {
  const focus = (id: string) => document.getElementById(id)!.focus();

  it.each(['{Enter}', ' '])('never reaches what has got the focus by itself: %s', async (key) => {
    await draw(row('a') + row('b'));
    focus('a');
    await wait(600);
    document.getElementById('a')!.addEventListener('click', () => focus('b'));
    let time = performance.now();
    const pressAfter = async (pause: number): Promise<void> => {
      await wait(pause);
      await at((time += pause), () => userEvent.keyboard(key));
    };
    for (const pause of [0, 100, 350, 600]) await pressAfter(pause);
    expect(pressed).toEqual(['a']);
    await pressAfter(900);
    expect(pressed).toEqual(['a', 'b']);
  });

  it('never reaches what has got the focus within the same element either, but counts for the same button', async () => {
    await draw('<div id="frame"></div>');
    const inner = document.getElementById('frame')!.attachShadow({ mode: 'open' });
    inner.innerHTML = row('a') + row('b');
    const taken: string[] = [];
    inner.addEventListener('click', ({ target }) => {
      taken.push((target as HTMLElement).id);
      if (taken.length === 2) inner.getElementById('b')!.focus();
    });
    await userEvent.tab();
    for (let count = 0; count < 4; count++) await userEvent.keyboard('{Enter}');
    expect(taken).toEqual(['a', 'a']);
    await wait(900);
    await userEvent.keyboard('{Enter}');
    expect(taken).toEqual(['a', 'a', 'b']);
  });

  it('counts when an arrow key is released only after it', async () => {
    await draw(`<div>${row('a') + row('b')}</div>`);
    focus('a');
    await wait(600);
    const counted: string[] = [];
    document.querySelector('div')!.addEventListener('keyup', ({ code, target }) => {
      if (code === 'ArrowDown') focus('b');
      else counted.push((target as HTMLElement).id);
    });
    await userEvent.keyboard('{ArrowDown>}{Enter>}{/ArrowDown}{/Enter}');
    expect(counted).toEqual(['b']);
  });

  it.each([
    ['after it has opened', '{ArrowDown}{ArrowDown}', '{Enter}'],
    ['that opens under it', 'O{Enter>}', '{/Enter}'],
  ])('counts in a list that a busy machine opens late, %s', async (_name, before, after) => {
    await draw('<vx-dropdown><vx-menu-item label="On the way"></vx-menu-item></vx-dropdown>');
    const frame = vi.spyOn(window, 'requestAnimationFrame').mockImplementation((draw) => +setTimeout(draw, 200));
    await userEvent.tab();
    await userEvent.keyboard(before);
    await wait(300);
    await userEvent.keyboard(after);
    frame.mockRestore();
    const value = () => document.querySelector('vx-dropdown')!.value;
    await expect.poll(value, { timeout: 5000 }).toBe('On the way');
  });

  it('does not reach below what covers the whole page', async () => {
    await draw(`${row('a')}<div id="cover" popover="manual" style="width: 100%; height: 100%"></div>`);
    focus('a');
    await wait(600);
    const cover = document.getElementById('cover')!;
    document.getElementById('a')!.addEventListener('click', () => cover.showPopover());
    await userEvent.keyboard('{Enter}');
    await userEvent.keyboard('{Enter}');
    expect(pressed).toEqual(['a']);
  });

  it('counts at once where somebody has led the focus, or has typed', async () => {
    await draw(`${row('a') + row('b')}<form><input id="field" /><button id="send"></button></form>`);
    document.querySelector('form')!.addEventListener('submit', (event) => event.preventDefault());
    focus('a');
    await userEvent.tab();
    await userEvent.keyboard('{Enter}');
    focus('field');
    await userEvent.keyboard('late shift{Enter}');
    expect(pressed).toEqual(['b', 'send']);
    expect(document.querySelector('input')!.value).toBe('late shift');
  });
});
