import { html } from 'lit';
import { userEvent } from 'vitest/browser';
import '../pickers/datepicker/vx-datepicker';
import '../pickers/input-number/vx-input-number';
import '../pickers/timepicker/vx-timepicker';
import './dropdown/vx-dropdown';
import './input-text/vx-input-text';
import { draw } from './testing';

/** Marks the field that is left, as pages do. */
const mark = ({ target }: Event) => Object.assign(target!, { error: true, errorMessage: 'Please enter something' });
const button = () => document.querySelector('button')!;
const top = () => button().getBoundingClientRect().top;

describe('a field that becomes wrong as it is left', () => {
  const fields = [
    html`<vx-input-text @blur=${mark}></vx-input-text>`,
    html`<vx-input-text textarea @blur=${mark}></vx-input-text>`,
    html`<vx-dropdown @blur=${mark}></vx-dropdown>`,
    html`<vx-datepicker @blur=${mark}></vx-datepicker>`,
    html`<vx-input-number @blur=${mark}></vx-input-number>`,
    html`<vx-timepicker @blur=${mark}></vx-timepicker>`,
  ];

  it.each(fields)('says so after the press that left it (%#)', async (field) => {
    const clicked = vi.fn(() => top());
    const element = await draw(html`${field}<button @click=${clicked}>Next</button>`);
    const before = top();
    element.focus();
    await userEvent.click(button(), { delay: 80 });
    expect(clicked).toHaveReturnedWith(before);
    await vi.waitFor(() => expect(top()).toBeGreaterThan(before));
  });

  it.each(fields)('says so at once when a key has left it (%#)', async (field) => {
    const element = await draw(html`${field}<button>Next</button>`);
    const before = top();
    element.focus();
    while (document.activeElement !== button()) await userEvent.tab();
    await vi.waitFor(() => expect(top()).toBeGreaterThan(before));
  });

  it.each(['pointercancel', 'dragend', 'contextmenu', 'keydown'])(
    'says so after a press that "%s" ends',
    async (end) => {
      const element = await draw(html`${fields[0]}<button>Next</button>`);
      const before = top();
      element.focus();
      button().dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
      button().focus();
      await new Promise((resolve) => setTimeout(resolve, 50));
      expect(top()).toBe(before);
      button().dispatchEvent(new Event(end, { bubbles: true }));
      await vi.waitFor(() => expect(top()).toBeGreaterThan(before));
    },
  );
});

it.each([
  ['opens its list', html`<vx-dropdown></vx-dropdown>`, 1],
  ['closes its calendar', html`<vx-datepicker></vx-datepicker>`, 2],
])(
  'a field that is a button has the focus after the click that %s, also where browsers give it none',
  async (...row) => {
    const [, field, clicks] = row;
    const element = await draw(field);
    const left = vi.fn();
    element.addEventListener('mousedown', (event) => event.preventDefault());
    for (let click = 0; click < clicks; click += 1) await userEvent.click(element, { position: { x: 20, y: 20 } });
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(document.activeElement).toBe(element);
    element.addEventListener('blur', left);
    await userEvent.tab();
    await vi.waitFor(() => expect(left).toHaveBeenCalledOnce());
  },
);
