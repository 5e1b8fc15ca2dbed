import { html } from 'lit';
import { userEvent } from 'vitest/browser';
import { draw, heard, settled } from '../../foundation/testing';
import type { ScrollValue, VxScrollpicker } from './vx-scrollpicker';
import './vx-scrollpicker';

const hours = Array.from({ length: 12 }, (_, hour) => hour + 1);

async function open(values: ScrollValue[]): Promise<VxScrollpicker> {
  const picker = await draw<VxScrollpicker>(html`
    <vx-scrollpicker .items=${[hours, ['AM', 'PM']]} .values=${values} visible></vx-scrollpicker>
  `);
  await picker.scrollToValues();
  return picker;
}

const columns = (picker: VxScrollpicker): HTMLElement[] => [
  ...picker.renderRoot.querySelectorAll<HTMLElement>('.scroll-container'),
];
const becomes = (picker: VxScrollpicker, values: ScrollValue[]): Promise<void> =>
  vi.waitFor(() => expect(picker.values).toEqual(values), { timeout: 4000 });

describe('vx-scrollpicker', () => {
  it('brings values into its band and reports once what rests there', async () => {
    const picker = await open([1, 'AM']);
    const events = heard(picker, 'values-changed');
    await picker.scrollToValues([5, 'PM']);
    await becomes(picker, [5, 'PM']);
    await settled(picker);
    expect([columns(picker).map(({ scrollTop }) => scrollTop), events]).toEqual([[160, 40], ['values-changed']]);
    picker.values = [5, 'PM'];
    await settled(picker);
    expect(events).toHaveLength(1);
  });

  it('tells 1 and 11 from 11 and 1, and reports also where rows end between two pixels', async () => {
    document.documentElement.style.fontSize = '17px';
    const picker = await draw<VxScrollpicker>(html`
      <vx-scrollpicker .items=${[hours, hours]} .values=${[1, 11]} visible></vx-scrollpicker>
    `);
    await picker.scrollToValues([11, 1]);
    await becomes(picker, [11, 1]);
    document.documentElement.style.fontSize = '';
  });

  it('picks a value that is tapped', async () => {
    const picker = await open([1, 'AM']);
    await userEvent.click(columns(picker)[0]!.querySelector('[data-value="3"]')!);
    await becomes(picker, [3, 'AM']);
  });

  it('closes with its drawer', async () => {
    const picker = await open([1, 'AM']);
    await userEvent.keyboard('{Escape}');
    await vi.waitFor(() => expect(picker.visible).toBe(false));
  });
});
