import { html } from 'lit';
import { userEvent } from 'vitest/browser';
import { draw, heard, settled } from '../../foundation/testing';
import type { VxInputNumber } from './vx-input-number';
import './vx-input-number';

const part = <E extends HTMLElement>(field: VxInputNumber, selector: string): E =>
  field.renderRoot.querySelector<E>(selector)!;
const input = (field: VxInputNumber): HTMLInputElement =>
  part(field, '#input').shadowRoot!.querySelector<HTMLInputElement>('input')!;

async function leave(field: VxInputNumber): Promise<unknown> {
  (document.activeElement as HTMLElement).blur();
  await settled(field);
  return field.value;
}

function press(field: VxInputNumber, type: string, at: Partial<PointerEventInit> = {}): void {
  const arrow = part(field, '#plus');
  const { left, top } = arrow.getBoundingClientRect();
  arrow.setPointerCapture = () => undefined;
  arrow.dispatchEvent(new PointerEvent(type, { clientX: left + 1, clientY: top + 1, bubbles: true, ...at }));
}

describe('vx-input-number', () => {
  it('is typed into and put in order when the focus leaves', async () => {
    const field = await draw<VxInputNumber>(html`<vx-input-number min="0" max="150"></vx-input-number>`);
    await userEvent.click(input(field));
    await userEvent.keyboard('0x 1.5,0');
    expect([field.value, input(field).value]).toEqual(['01.50', '01.50']);
    expect(await leave(field)).toBe('1.5');
    await userEvent.fill(input(field), '1000');
    expect(await leave(field)).toBe(150);
    await userEvent.fill(input(field), '-');
    expect([await leave(field), input(field).value]).toEqual(['', '']);
  });

  it('shows a comma where people write one', async () => {
    const field = await draw<VxInputNumber>(html`<vx-input-number value="2.5"></vx-input-number>`);
    field.europeanNumberConvention = true;
    await settled(field);
    expect(input(field).value).toBe('2,5');
    await userEvent.fill(input(field), '');
    await userEvent.type(input(field), '1.,5');
    expect([field.value, input(field).value]).toEqual(['1.5', '1,5']);
  });

  it('steps by its arrows and by the arrow keys, within its limits', async () => {
    const field = await draw<VxInputNumber>(html`<vx-input-number max="3" value="1.5"></vx-input-number>`);
    const events = heard(field, 'plusPressed', 'minusPressed', 'value-changed');
    await userEvent.click(part(field, '#plus'));
    await settled(field);
    expect([field.value, events]).toEqual(['2.5', ['plusPressed', 'value-changed']]);
    await userEvent.click(input(field));
    await userEvent.keyboard('{ArrowUp}{ArrowUp}');
    expect({ value: field.value, events: events.length }).toEqual({ value: 3, events: 5 });
    part(field, '#minus').focus();
    await userEvent.keyboard('{Enter}');
    await userEvent.keyboard(' ');
    expect(field.value).toBe('1');
    field.disabled = true;
    await settled(field);
    part(field, '#plus').click();
    expect(field.value).toBe('1');
  });

  it.each([
    ['the release', (field: VxInputNumber) => press(field, 'lostpointercapture')],
    [
      'the mouse moving',
      () => window.dispatchEvent(new PointerEvent('pointermove', { pointerType: 'mouse', movementX: 1 })),
    ],
    ['the window losing the focus', () => window.dispatchEvent(new Event('blur'))],
    ['disabling', (field: VxInputNumber) => void (field.disabled = true)],
    ['leaving the page', (field: VxInputNumber) => field.remove()],
  ])('steps every 120 ms while an arrow is held, until %s', async (_name, end) => {
    const field = await draw<VxInputNumber>(html`<vx-input-number value="0"></vx-input-number>`);
    vi.useFakeTimers();
    press(field, 'pointerdown');
    vi.advanceTimersByTime(400);
    expect(field.value).toBe('3');
    end(field);
    await settled(field);
    vi.advanceTimersByTime(400);
    vi.useRealTimers();
    press(field, 'click');
    expect(field.value).toBe('3');
  });

  it('takes back a press that slides off its arrow before the first step', async () => {
    const field = await draw<VxInputNumber>(html`<vx-input-number value="0"></vx-input-number>`);
    press(field, 'pointerdown');
    press(field, 'pointerup', { clientX: 0, clientY: 500 });
    press(field, 'lostpointercapture');
    press(field, 'click');
    expect(field.value).toBe('0');
  });

  it('lets Tab pass, but no other key, while nothing may be typed', async () => {
    const field = await draw<VxInputNumber>(
      html`<vx-input-number input-disabled no-clear value="1"></vx-input-number>`,
    );
    await userEvent.click(input(field));
    await userEvent.keyboard('2{ArrowUp}');
    expect(field.value).toBe('1');
    await userEvent.keyboard('{Tab}');
    expect(field.shadowRoot?.activeElement?.id).toBe('minus');
  });

  it('is filled by its number pad, at the caret', async () => {
    const field = await draw<VxInputNumber>(html`<vx-input-number keypad max="50" value="12"></vx-input-number>`);
    const events = heard(field, 'keypad-opened', 'keypad-closed');
    await userEvent.click(input(field));
    const pad = part(field, 'vx-numeric-keypad');
    await vi.waitFor(() => expect(pad.checkVisibility()).toBe(true));
    const press = async (key: string): Promise<void> => {
      pad.shadowRoot!.querySelector<HTMLElement>(key)!.click();
      await vi.waitFor(() => expect(input(field).value).toBe(field.value));
    };
    input(field).setSelectionRange(1, 1);
    await press('[value="7"]');
    await press('[value="."]');
    expect(field.value).toBe('17.2');
    await press('.erase-button');
    await press('.erase-button');
    await press('[value="9"]');
    expect([field.value, input(field).inputMode]).toEqual(['192', 'none']);
    document.body.click();
    await settled(field);
    expect([field.value, events]).toEqual([50, ['keypad-opened', 'keypad-closed']]);
  });
});
