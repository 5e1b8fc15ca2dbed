import { html } from 'lit';
import { userEvent } from 'vitest/browser';
import { draw, settled } from '../../foundation/testing';
import type { VxBreadcrumbs } from './vx-breadcrumbs';
import './vx-breadcrumbs';

const here = window.location.href.split('#')[0];

async function trail(): Promise<[VxBreadcrumbs, ...HTMLElementTagNameMap['vx-breadcrumb-item'][]]> {
  const trail = await draw<VxBreadcrumbs>(html`
    <vx-breadcrumbs>
      <vx-breadcrumb-item label="Manage" href="${here}#manage" active></vx-breadcrumb-item>
      <vx-breadcrumb-item label=${'Procedures '.repeat(9)} href="${here}#procedures"></vx-breadcrumb-item>
      <vx-breadcrumb-item label="Ultrasound" href="${here}#ultrasound"></vx-breadcrumb-item>
    </vx-breadcrumbs>
  `);
  const items = [...trail.querySelectorAll('vx-breadcrumb-item')];
  await vi.waitFor(() => expect(items.at(-1)!.active).toBe(true));
  await Promise.all(items.map(settled));
  return [trail, ...items];
}

const label = (item?: Element): HTMLElement => item!.shadowRoot!.querySelector<HTMLElement>('.label')!;
const chevrons = (items: Element[]): boolean[] => items.map((item) => !!item.shadowRoot!.querySelector('vx-icon'));

describe('vx-breadcrumbs', () => {
  it('leads by click and Enter to every page but the last', async () => {
    const [group, ...items] = await trail();
    expect(chevrons(items)).toEqual([true, true, false]);
    label(items[2]).click();
    await new Promise((resolve) => setTimeout(resolve, 20));
    expect(window.location.hash).not.toBe('#ultrasound');
    label(items[0]).click();
    await vi.waitFor(() => expect(window.location.hash).toBe('#manage'));
    label(items[1]).focus();
    await userEvent.keyboard('{Enter}');
    await vi.waitFor(() => expect(window.location.hash).toBe('#procedures'));

    const last = document.createElement('vx-breadcrumb-item');
    group.append(last);
    await vi.waitFor(() =>
      expect({ last: last.active, third: items[2]!.active }).toEqual({ last: true, third: false }),
    );
  });

  it('shows a label that is cut off in a tooltip', async () => {
    const [, short, long] = await trail();
    const shown = (item?: Element): unknown => item!.shadowRoot!.querySelector('vx-tooltip')!.visible;
    // The pointer may stand here from the test before. The tooltip then opens at once, and its text can be found, too.
    await vi.waitFor(() => userEvent.hover(label(long)), 10_000);
    await vi.waitFor(() => expect(shown(long)).toBe(true));
    await userEvent.hover(label(short));
    await vi.waitFor(() => expect({ short: shown(short), long: shown(long) }).toEqual({ short: false, long: false }));
  });
});
