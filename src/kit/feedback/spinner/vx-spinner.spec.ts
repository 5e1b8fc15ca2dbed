import { html } from 'lit';
import { draw, settled } from '../../foundation/testing';
import type { VxSpinner } from './vx-spinner';
import './vx-spinner';

const part = (spinner: VxSpinner, name: string) => spinner.shadowRoot!.querySelector<HTMLElement>(`.${name}`);

describe('vx-spinner', () => {
  it.each([
    ['s', 's', 32],
    ['m', 'm', 48],
    ['l', 'm', 48],
  ])('draws its ring for the size "%s"', async (size, shown, width) => {
    const spinner = await draw<VxSpinner>(html`<vx-spinner size=${size} label=""></vx-spinner>`);
    expect([spinner.getAttribute('size'), part(spinner, 'ring')!.offsetWidth]).toEqual([shown, width]);
    expect(part(spinner, 'label')).toBeNull();
  });

  it('covers the page as an overlay, and goes back to its place', async () => {
    const spinner = await draw<VxSpinner>(
      html`<vx-spinner overlay="true" label="Loading..." style="width: 10px"></vx-spinner>`,
    );
    const cover = spinner.getBoundingClientRect();
    expect(cover).toMatchObject({ left: 0, top: 0, width: innerWidth, height: innerHeight });
    expect(document.elementFromPoint(5, 5)).toBe(spinner);
    spinner.overlay = false;
    await settled(spinner);
    expect(getComputedStyle(spinner).position).toBe('static');
    expect(spinner.offsetHeight).toBe(48 + 8 + 18);
  });

  it('keeps the focus in a dialog when what was pressed there has gone with its list', async () => {
    const dialog = await draw(html`<div role="dialog"><button>All</button></div>`);
    const button = dialog.querySelector('button')!;
    button.focus();
    button.remove();
    const spinner = document.createElement('vx-spinner');
    spinner.overlay = true;
    dialog.append(spinner);
    await expect.poll(() => document.activeElement).toBe(spinner);
  });
});
