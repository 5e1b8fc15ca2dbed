import { html } from 'lit';
import { page, userEvent } from 'vitest/browser';
import { draw, heard, settled } from '../../foundation/testing';
import '../../foundation/input-text/vx-input-text';
import './vx-modal';
import type { VxModal } from './vx-modal';

const content = html`
  <button id="first">First</button>
  <button slot="footer" id="last">Yes</button>
`;

const rows = (modal: VxModal) =>
  ['title', 'header', 'footer'].filter((name) => modal.shadowRoot!.querySelector(`.${name}`)!.clientHeight);
const icons = (modal: VxModal) =>
  [...modal.shadowRoot!.querySelectorAll('vx-icon')].filter((icon) => icon.clientHeight).map(({ icon }) => icon);

async function open(template: unknown): Promise<VxModal> {
  const modal = await draw<VxModal>(template);
  modal.visible = true;
  await settled(modal);
  return modal;
}

describe('vx-modal', () => {
  it.each<[string, (modal: VxModal) => unknown, boolean]>([
    ['Escape', () => userEvent.keyboard('{Escape}'), true],
    ['a press beside the box', (modal) => modal.dispatchEvent(new MouseEvent('mousedown')), true],
    ['the close icon', (modal) => modal.shadowRoot!.querySelector<HTMLElement>('.title vx-icon')!.click(), true],
    [
      'a press inside',
      () =>
        document.getElementById('first')!.dispatchEvent(new MouseEvent('mousedown', { bubbles: true, composed: true })),
      false,
    ],
  ])('answers %s', async (_, act, closes) => {
    const modal = await open(html`<vx-modal label="Cancel request">${content}</vx-modal>`);
    const events = heard(modal, 'modal-closed', 'visible-changed');
    await act(modal);
    await settled(modal);
    expect({ visible: modal.visible, events }).toEqual({
      visible: !closes,
      events: closes ? ['modal-closed', 'visible-changed'] : [],
    });
  });

  it('is closed by its owner alone when sticky, and tells that as a change only', async () => {
    const modal = await open(html`<vx-modal label="Cancel request" sticky>${content}</vx-modal>`);
    const events = heard(modal, 'modal-closed', 'visible-changed');
    const keys = heard(window, 'keyup');
    await userEvent.keyboard('{Escape}');
    modal.dispatchEvent(new MouseEvent('mousedown'));
    await settled(modal);
    expect({ visible: modal.visible, icons: icons(modal), keys }).toEqual({ visible: true, icons: [], keys: [] });
    modal.removeAttribute('visible');
    await settled(modal);
    expect(events).toEqual(['visible-changed']);
  });

  it('keeps its buttons under the press, although the field that is left gets a mark', async () => {
    const cancelled = vi.fn();
    const mark = ({ target }: Event) =>
      Object.assign(target!, { error: true, errorMessage: 'Please enter a name of two words' });
    await open(html`
      <vx-modal sticky modal-height="auto" modal-width="12rem">
        <vx-input-text @blur=${mark}></vx-input-text>
        <button closes slot="footer" @click=${cancelled}>Cancel</button>
      </vx-modal>
    `);
    await userEvent.click(page.getByRole('textbox'));
    await userEvent.click(page.getByRole('button', { name: 'Cancel' }), { delay: 100 });
    expect(cancelled).toHaveBeenCalledOnce();
  });

  it.each(['30rem', '95%', 'auto'])(
    'keeps its buttons in their place when notices take the upper edge of the window, with a height of %s',
    async (modalHeight) => {
      await page.viewport(800, 600);
      const modal = await open(
        html`<vx-modal label="Title" modal-height=${modalHeight}
          ><p style="height: 25rem">Text</p>
          ${content}</vx-modal
        >`,
      );
      const box = modal.shadowRoot!.querySelector('.box')!;
      const places = () => [box, document.getElementById('last')!].map((each) => each.getBoundingClientRect().top);
      const [, buttons] = places();
      document.documentElement.style.setProperty('--vx-safe-top', '200px');
      expect(places()).toEqual([200, buttons]);
      document.documentElement.style.removeProperty('--vx-safe-top');
      await page.viewport(1440, 900);
    },
  );

  it('keeps Tab inside and gives the focus back', async () => {
    await draw(html`<div><button id="opener">Open</button><vx-modal label="Title">${content}</vx-modal></div>`);
    const modal = document.querySelector('vx-modal')!;
    document.getElementById('opener')!.focus();
    modal.visible = true;
    await settled(modal);
    expect([modal.role, modal.ariaModal]).toEqual(['dialog', 'true']);
    const stops = [document.activeElement];
    for (const key of ['{Tab}', '{Tab}', '{Tab}', '{Tab}', '{Shift>}{Tab}{/Shift}']) {
      await userEvent.keyboard(key);
      stops.push(document.activeElement);
    }
    expect(stops.map((stop) => stop?.id || stop?.localName)).toEqual([
      'vx-modal',
      'vx-modal',
      'first',
      'last',
      'vx-modal',
      'last',
    ]);
    modal.visible = false;
    await settled(modal);
    expect(document.activeElement?.id).toBe('opener');
  });

  it.each([
    [html`<vx-modal>Text</vx-modal>`, [], []],
    [html`<vx-modal label="">Text</vx-modal>`, ['title'], ['cancel']],
    [
      html`<vx-modal label="Title" type="warning" icon="lock">Text</vx-modal>`,
      ['title'],
      ['lock', 'warning', 'cancel'],
    ],
    [html`<vx-modal label="Title" type="info">Text</vx-modal>`, ['title'], ['cancel']],
    [html`<vx-modal label="Title" type="error"><p slot="header">Tabs</p></vx-modal>`, ['header'], ['cancel']],
    [html`<vx-modal><p slot="footer">Buttons</p></vx-modal>`, ['footer'], []],
  ])('shows the rows that have something to show (%#)', async (template, shown, drawn) => {
    const modal = await open(template);
    expect([rows(modal), icons(modal)]).toEqual([shown, drawn]);
  });

  it.each([
    [
      html`Delete <b>Mona Shah</b>?
        <p>Two orders are open.</p>
        <button slot="footer">Yes</button>`,
      'Delete Mona Shah? Two orders are open.',
    ],
    [html`Pick one.<label><input />Name</label>Later`, 'Pick one.'],
    [content, null],
  ])('is described by the text that it begins with (%#)', async (template, text) => {
    const modal = await open(html`<vx-modal label="Title">${template}</vx-modal>`);
    expect(modal.getAttribute('aria-description')).toBe(text);
  });

  it.each([
    [320, 256, '30rem'],
    [960, 470, ''],
    [1366, 620, 'auto'],
  ])('keeps its buttons in sight at %i × %i, however long its text is', async (width, height, modalHeight) => {
    await page.viewport(width, height);
    const modal = await open(
      html`<vx-modal label="Title" modal-height=${modalHeight}
        ><p style="height: 90rem">Text</p>
        <p id="end">End</p>
        ${content}</vx-modal
      >`,
    );
    const isInSight = (id: string) => {
      const { top, bottom } = document.getElementById(id)!.getBoundingClientRect();
      return top >= 0 && bottom <= height;
    };
    const seen = [isInSight('last')];
    for (const part of modal.shadowRoot!.querySelectorAll('.content, .body')) part.scrollTop = 9999;
    seen.push(isInSight('end'), isInSight('last'));
    expect(seen).toEqual([true, true, true]);
    await page.viewport(1440, 900);
  });

  it('has the given size as far as the window allows', async () => {
    const modal = await open(html`<vx-modal modal-height="200px" modal-width="5000px">Text</vx-modal>`);
    const box = modal.shadowRoot!.querySelector<HTMLElement>('.box')!;
    expect([box.offsetWidth, box.offsetHeight]).toEqual([innerWidth, 200]);
    modal.removeAttribute('modal-width');
    modal.removeAttribute('modal-height');
    await settled(modal);
    expect([box.offsetWidth, box.offsetHeight]).toEqual([480, 480]);
    modal.modalHeight = '';
    await settled(modal);
    expect(box.offsetHeight).toBeLessThan(100);
  });

  it('is as high as its text, but no lower than questions are, as far as the window allows', async () => {
    const modal = await open(html`<vx-modal label="Delete" modal-height="auto"><p>Sure?</p></vx-modal>`);
    const box = modal.shadowRoot!.querySelector<HTMLElement>('.box')!;
    expect(box.offsetHeight).toBe(200);
    await page.viewport(1440, 300);
    expect(box.offsetHeight).toBe(150);
    await page.viewport(1440, 900);
    modal.querySelector('p')!.style.height = '300px';
    expect(box.offsetHeight).toBeGreaterThan(300);
  });
});
