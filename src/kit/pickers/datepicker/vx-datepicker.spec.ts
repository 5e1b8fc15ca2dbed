import { html } from 'lit';
import { page, userEvent } from 'vitest/browser';
import { draw, heard, settled } from '../../foundation/testing';
import { drumsRest } from '../scrollpicker/testing';
import type { VxDatepicker } from './vx-datepicker';
import './vx-datepicker';

const part = <E extends HTMLElement>(picker: VxDatepicker, selector: string): E | null =>
  picker.renderRoot.querySelector<E>(selector);
const calendar = (picker: VxDatepicker) =>
  part<HTMLElementTagNameMap['vx-private-calendar-view']>(picker, 'vx-private-calendar-view');

/** Clicks a day of the open calendar by its full name or the beginning of it. */
async function choose(picker: VxDatepicker, day: string): Promise<void> {
  await vi.waitFor(() => {
    const days = calendar(picker)!.renderRoot.querySelector('vx-private-date-selector')!.renderRoot;
    days.querySelector<HTMLElement>(`[aria-label*="${day}"]`)!.click();
  });
  await settled(picker);
}

async function open(picker: VxDatepicker): Promise<void> {
  part(picker, 'vx-icon')!.click();
  await settled(picker);
}

/** What the calendar says below its title. */
const note = (picker: VxDatepicker) => calendar(picker)?.renderRoot.querySelector('[role="status"]')?.textContent;
const fieldFault = (picker: VxDatepicker) => {
  const { error, errorMessage } = part<HTMLElementTagNameMap['vx-input-text']>(picker, 'vx-input-text')!;
  return error ? errorMessage : '';
};

const closed = (picker: VxDatepicker): Promise<void> => vi.waitFor(() => expect(picker.active).toBe(false));

describe('vx-datepicker', () => {
  beforeEach(() => page.viewport(1000, 700));

  it('writes the chosen day and closes', async () => {
    const picker = await draw<VxDatepicker>(html`<vx-datepicker value="01/20/2023"></vx-datepicker>`);
    const events = heard(picker, 'value-changed', 'active-changed', 'ready-to-update-value');
    await open(picker);
    await choose(picker, 'January 5, 2023');
    expect([picker.value, picker.standardValue]).toEqual(['01/05/2023', [new Date(2023, 0, 5)]]);
    await closed(picker);
    await settled(picker);
    expect([calendar(picker), events]).toEqual([null, ['active-changed', 'value-changed', 'active-changed']]);
    expect(document.activeElement).toBe(picker);
  });

  it('writes a range in its order, after the second day only', async () => {
    const picker = await draw<VxDatepicker>(
      html`<vx-datepicker range separator="-" format="YYYYMMDD" value="2023-01-05-2023-02-20"></vx-datepicker>`,
    );
    await open(picker);
    await choose(picker, 'February 10, 2023');
    expect(picker.value).toBe('2023-01-05-2023-02-20');
    await choose(picker, 'February 1, 2023');
    expect([picker.value, picker.fromDate, picker.toDate]).toEqual([
      '2023-02-01-2023-02-10',
      '2023-02-01',
      '2023-02-10',
    ]);
  });

  it('says that a range lacks its last day once the calendar closes, until it is picked', async () => {
    const picker = await draw<VxDatepicker>(html`<vx-datepicker range value="01/05/2023-02/20/2023"></vx-datepicker>`);
    const fault = () => part<HTMLElementTagNameMap['vx-input-text']>(picker, 'vx-input-text')!.error;
    await open(picker);
    await choose(picker, 'February 10, 2023');
    expect(fault()).toBe(false);
    document.body.click();
    await closed(picker);
    await settled(picker);
    expect([fault(), picker.value]).toEqual([true, '01/05/2023-02/20/2023']);
    // The second time the value stays what it was.
    for (let time = 0; time < 2; time += 1) {
      await open(picker);
      for (const day of ['February 10, 2023', 'February 12, 2023']) await choose(picker, day);
      await closed(picker);
      await settled(picker);
      expect([fault(), picker.value]).toEqual([false, '02/10/2023-02/12/2023']);
    }
  });

  it('leads to a range that lacks its last day on phones, too', async () => {
    await page.viewport(400, 700);
    const picker = await draw<VxDatepicker>(html`<vx-datepicker range value="01/05/2023-02/20/2023"></vx-datepicker>`);
    await open(picker);
    await choose(picker, 'February 10, 2023');
    await userEvent.keyboard('{Escape}');
    await closed(picker);
    await vi.waitFor(() => expect(picker.shadowRoot!.activeElement?.localName).toBe('vx-input-text'));
  });

  it('is opened and walked through by keys, past the end of a month', async () => {
    const picker = await draw<VxDatepicker>(html`<vx-datepicker value="01/30/2023"></vx-datepicker>`);
    await userEvent.tab();
    await userEvent.keyboard('{Enter}');
    const day = (): string | null | undefined => {
      let at: Element | null | undefined = document.activeElement;
      while (at?.shadowRoot?.activeElement) at = at.shadowRoot.activeElement;
      return at?.getAttribute('aria-label');
    };
    await vi.waitFor(() => expect(day()).toContain('January 30'));
    const slash = new KeyboardEvent('keydown', { key: '/', bubbles: true, composed: true, cancelable: true });
    calendar(picker)!.renderRoot.firstElementChild!.dispatchEvent(slash);
    // Firefox would begin to search.
    expect(slash.defaultPrevented).toBe(true);
    for (const [key, name] of [
      ['{ArrowRight}', 'January 31'],
      ['{PageDown}', 'February 28'],
      ['{ArrowDown}', 'March 7'],
      ['{ArrowUp}', 'February 28'],
    ] as const) {
      await userEvent.keyboard(key);
      await vi.waitFor(() => expect(day()).toContain(name));
    }
    await userEvent.keyboard('{Enter}');
    expect(picker.value).toBe('02/28/2023');
    await vi.waitFor(() => expect(picker.active).toBe(false));
    picker.value = '';
    picker.opensAt = '2024-05-07';
    await userEvent.keyboard(' ');
    await vi.waitFor(() => expect(day()).toContain('May 7, 2024'));
    await userEvent.keyboard('03/04/2030');
    const days = calendar(picker)!.renderRoot.querySelector('vx-private-date-selector')!.renderRoot;
    expect(days.querySelector('.cell[tabindex="0"]')!.ariaLabel).toContain('March 4, 2030');
  });

  it.each([
    ['12/28/2026', '{Enter}', '12/28/2026'],
    ['1/5/2031', ' ', '01/05/2031'],
    ['1/5/27', '{Enter}', '01/05/2027'],
    ['1/5/27', '{Tab}', '01/05/2027'],
    ['12/29{Backspace}82026', '{Enter}', '12/28/2026'],
    ['12 28 2026', '{Enter}', '12/28/2026'],
    ['12/28{Enter}12/28/2026', '{Enter}', '12/28/2026'],
    ['12/28{Enter}/2026', '{Enter}', '12/28/2026'],
    ['12/28', '{ArrowRight}{Enter}', '06/12/2026'],
    ['12/28/2026', '{Tab}', '12/28/2026'],
    ['12/28/2026', '{Escape}', '06/11/2026'],
  ])('takes the day that is typed: %s and "%s"', async (typed, end, value) => {
    const box = await draw(html`<div><vx-datepicker value="06/11/2026"></vx-datepicker><button>Next</button></div>`);
    const picker = box.querySelector('vx-datepicker')!;
    await userEvent.click(part(picker, '.input')!);
    await vi.waitFor(() => expect(calendar(picker)?.matches(':focus')).toBe(true));
    await userEvent.keyboard(typed);
    expect(picker.value).toBe('06/11/2026');
    await userEvent.keyboard(end);
    await closed(picker);
    expect([picker.value, fieldFault(picker)]).toEqual([value, '']);
    expect(document.activeElement).toBe(end === '{Tab}' ? box.querySelector('button') : picker);
  });

  it.each([
    ['12/28', 'Enter a date as MM/DD/YYYY: 12/28'],
    ['28/12/2026', 'Enter a date as MM/DD/YYYY: 28/12/2026'],
    ['28 Dec 2026', 'Enter a date as MM/DD/YYYY: 28Dec/20/26'],
    ['12/28/2020', "12/28/2020 can't be chosen (MM/DD/YYYY)"],
    ['{Enter}{Control>}v{/Control}', 'Enter a date as MM/DD/YYYY: …'],
  ])('takes no other day in place of %s, and says how a date is written', async (typed, fault) => {
    const picker = await draw<VxDatepicker>(html`<vx-datepicker min="2026-01-01"></vx-datepicker>`);
    // As in Firefox, whatever another test has copied.
    picker.addEventListener('paste', (event) => event.stopImmediatePropagation(), { capture: true });
    await userEvent.tab();
    await userEvent.keyboard(`${typed}{Enter} `);
    expect([picker.value, picker.active, note(picker)]).toEqual(['', true, fault]);
    document.body.click();
    await closed(picker);
    await settled(picker);
    expect(fieldFault(picker)).toBe(fault);
    for (let press = 0; press < 2; press += 1) await open(picker);
    expect([picker.active, fieldFault(picker)]).toEqual([false, '']);
  });

  it.each([
    ['1/5/2031', false, '01/05/2031'],
    ['02/10/2023-02/12/2023', true, '02/10/2023-02/12/2023'],
  ])('takes a pasted %s', async (text, range, value) => {
    const picker = await draw<VxDatepicker>(html`<vx-datepicker .range=${range}></vx-datepicker>`);
    await userEvent.tab();
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/plain', text);
    const field = picker.shadowRoot!.activeElement!;
    field.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, composed: true }));
    await vi.waitFor(() => expect(calendar(picker)?.matches(':focus')).toBe(true));
    await userEvent.keyboard('{Enter}');
    await closed(picker);
    expect(picker.value).toBe(value);
  });

  it.each(['02/10/2023-02/12/2023{Enter}', '02/12/2023{Enter}02/10/2023{Enter}'])(
    'takes the days of a range one after the other: %s',
    async (typed) => {
      const picker = await draw<VxDatepicker>(html`<vx-datepicker range></vx-datepicker>`);
      await userEvent.tab();
      await userEvent.keyboard(typed);
      await closed(picker);
      expect(picker.value).toBe('02/10/2023-02/12/2023');
    },
  );

  it('closes when the Tab key leads past the calendar, not on the way through it', async () => {
    const box = await draw(html`<div><vx-datepicker></vx-datepicker><button>Next</button></div>`);
    const picker = box.querySelector('vx-datepicker')!;
    await userEvent.tab();
    await userEvent.keyboard('{Enter}');
    await vi.waitFor(() => expect(calendar(picker)?.matches(':focus-within')).toBe(true));
    await userEvent.tab({ shift: true });
    expect([document.activeElement, picker.active]).toEqual([picker, true]);
    while (document.activeElement === picker) await userEvent.tab();
    expect(document.activeElement).toBe(box.querySelector('button'));
    await closed(picker);
  });

  it('keeps a value that is not valid and shows nothing as chosen', async () => {
    const picker = await draw<VxDatepicker>(html`<vx-datepicker min="2023-01-10" value="01/09/2023"></vx-datepicker>`);
    expect({ value: picker.value, standardValue: picker.standardValue, error: picker.error }).toEqual({
      value: '01/09/2023',
      standardValue: [],
      error: false,
    });
    picker.value = '01/10/2023';
    await settled(picker);
    expect(picker.standardValue).toHaveLength(1);
    const events = heard(picker, 'value-changed');
    await userEvent.hover(part(picker, '.input')!);
    part(picker, '.input')!.shadowRoot!.querySelector<HTMLElement>('#clear')!.click();
    await settled(picker);
    expect([picker.value, picker.standardValue, events]).toEqual(['', [], ['value-changed']]);
    picker.value = '01/10/2023';
    await settled(picker);
    picker.focus();
    await userEvent.keyboard('{Backspace}');
    expect(picker.value).toBe('');
  });

  it.each([
    ['Escape', () => userEvent.keyboard('{Escape}')],
    ['a click outside', () => userEvent.click(document.body, { position: { x: 990, y: 690 } })],
    ['a second click on the icon', (picker: VxDatepicker) => open(picker)],
    ['a scroll of the page', () => document.dispatchEvent(new Event('scroll'))],
  ])('closes by %s and opens with the next click', async (_name, close) => {
    const picker = await draw<VxDatepicker>(html`<vx-datepicker></vx-datepicker>`);
    await open(picker);
    await vi.waitFor(() => expect(part(picker, 'vx-overlay')!.matches('[shown]')).toBe(true));
    await close(picker);
    await closed(picker);
    await open(picker);
    expect(calendar(picker)).not.toBeNull();
  });

  it('closes also where no animation runs', async () => {
    const picker = await draw<VxDatepicker>(html`<vx-datepicker value="01/20/2023"></vx-datepicker>`);
    await open(picker);
    picker.parentElement!.style.display = 'none';
    await choose(picker, 'January 5, 2023');
    await closed(picker);
  });

  it('is typed into only while it is editable', async () => {
    const picker = await draw<VxDatepicker>(html`<vx-datepicker></vx-datepicker>`);
    const input = part(picker, '.input')!.shadowRoot!.querySelector('input')!;
    await userEvent.click(input);
    await userEvent.keyboard('1');
    // A screen reader would call a read-only text one that cannot be changed.
    expect([picker.active, picker.value, input.readOnly]).toEqual([true, '', false]);
    await expect.element(page.getByRole('combobox', { expanded: true })).toHaveAttribute('aria-haspopup', 'dialog');
    await userEvent.click(input);
    await closed(picker);
    picker.editable = true;
    // Too low for the calendar, which then scrolls.
    await page.viewport(1000, 300);
    await settled(picker);
    await userEvent.click(input);
    await vi.waitFor(() => expect(calendar(picker)?.checkVisibility()).toBe(true));
    await userEvent.keyboard('1');
    expect(picker).toMatchObject({ active: false, value: '1' });
  });

  it('has a ring when the focus is led to it after a refusal, also after a press by mouse', async () => {
    const box = await draw(html`<div><vx-datepicker></vx-datepicker><button>Save</button></div>`);
    const picker = box.querySelector('vx-datepicker')!;
    const ring = () => getComputedStyle(part(picker, '.input')!.shadowRoot!.querySelector('.field')!).outlineStyle;
    await userEvent.click(box.querySelector('button')!);
    picker.focus();
    expect(ring()).toBe('none');
    picker.error = true;
    await vi.waitFor(() => expect(ring()).toBe('solid'));
  });

  it('opens no calendar while it is read-only, nor when it ceases to be', async () => {
    const picker = await draw<VxDatepicker>(html`<vx-datepicker readonly value="01/20/2023"></vx-datepicker>`);
    expect(part(picker, 'vx-icon')).toBeNull();
    await userEvent.click(part(picker, '.input')!);
    await settled(picker);
    expect(calendar(picker)).toBeNull();
    picker.readonly = false;
    await settled(picker);
    expect({ active: picker.active, calendar: calendar(picker) }).toEqual({ active: false, calendar: null });
  });

  it.each([
    [767, 'true', 'vx-drawer'],
    [768, 'false', 'vx-overlay'],
  ])('opens in a window of %i pixels where there is room', async (width, responsive, place) => {
    await page.viewport(width, 700);
    const picker = await draw<VxDatepicker>(html`<vx-datepicker value="01/20/2023"></vx-datepicker>`);
    expect(picker.responsive).toBe(responsive);
    await open(picker);
    expect(calendar(picker)!.parentElement!.localName).toBe(place);
    await choose(picker, 'January 5, 2023');
    await closed(picker);
    expect(picker.value).toBe('01/05/2023');
  });

  it('picks by scrolling columns, never past the end of a month or outside its limits', async () => {
    await page.viewport(400, 700);
    const picker = await draw<VxDatepicker>(
      html`<vx-datepicker scrollpicker="true" value="01/31/2024" max="2024-03-10"></vx-datepicker>`,
    );
    await open(picker);
    const columns = part<HTMLElementTagNameMap['vx-scrollpicker']>(picker, 'vx-scrollpicker')!;
    await vi.waitFor(() => expect(columns.values).toEqual(['Jan', 31, 2024]));
    const scroll = async (values: (string | number)[], value: string, shown: (string | number)[]): Promise<void> => {
      await drumsRest(columns);
      await columns.scrollToValues(values);
      await vi.waitFor(() => expect([picker.value, columns.values]).toEqual([value, shown]), { timeout: 4000 });
    };
    await scroll(['Feb', 31, 2024], '02/29/2024', ['Feb', 29, 2024]);
    await scroll(['May', 29, 2024], '03/10/2024', ['Mar', 10, 2024]);
    await userEvent.keyboard('{Escape}');
    await closed(picker);
  });
});
