import { html } from 'lit';
import { userEvent } from 'vitest/browser';
import { draw, heard, settled } from '../../foundation/testing';
import type { KeyPress, VxNumericKeypad } from './vx-numeric-keypad';
import './vx-numeric-keypad';

const key = (pad: VxNumericKeypad, text: string): HTMLElement =>
  [...pad.renderRoot.querySelectorAll<HTMLElement>('.circle-buttons')].find(
    (each) => (each.getAttribute('value') ?? 'erase') === text,
  )!;

function presses(pad: VxNumericKeypad): string[] {
  const seen: string[] = [];
  pad.addEventListener('key-press', (event) => {
    const { isEraseButton, keyValueString, changeFocus } = (event as CustomEvent<KeyPress>).detail;
    seen.push(`${isEraseButton ? 'erase' : keyValueString}${changeFocus ? '' : ' by key'}`);
  });
  return seen;
}

describe('vx-numeric-keypad', () => {
  it('reports its keys, pressed by pointer or by Enter', async () => {
    const pad = await draw<VxNumericKeypad>(html`<vx-numeric-keypad visible></vx-numeric-keypad>`);
    const seen = presses(pad);
    await userEvent.click(key(pad, '7'));
    await userEvent.keyboard('{Enter}');
    await userEvent.click(key(pad, 'erase').firstElementChild!);
    pad.europeanNumberConvention = true;
    await settled(pad);
    key(pad, ',').click();
    expect(seen).toEqual(['7', '7 by key', 'erase', ',']);
  });

  it('keeps separator and erase key while its digits are disabled, and hides a separator of no use', async () => {
    const pad = await draw<VxNumericKeypad>(html`<vx-numeric-keypad visible disabled></vx-numeric-keypad>`);
    const seen = presses(pad);
    for (const text of ['1', '.', 'erase']) key(pad, text).click();
    pad.decimals = '0';
    await settled(pad);
    key(pad, '.').click();
    expect([seen, key(pad, '1').tabIndex, getComputedStyle(key(pad, '.')).pointerEvents]).toEqual([
      ['.', 'erase'],
      -1,
      'none',
    ]);
  });

  it('tells when the focus leaves it at an end that has no controls of the page', async () => {
    const pad = await draw<VxNumericKeypad>(html`
      <vx-numeric-keypad visible><button slot="footer">Done</button></vx-numeric-keypad>
    `);
    const events = heard(pad, 'closing');
    key(pad, 'erase').focus();
    await userEvent.keyboard('{Tab}');
    expect([events, document.activeElement?.textContent]).toEqual([[], 'Done']);
    key(pad, '1').focus();
    await userEvent.keyboard('{Shift>}{Tab}{/Shift}');
    expect(events).toHaveLength(1);
  });
});
