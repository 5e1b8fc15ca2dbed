import { html } from 'lit';
import { draw, heard, settled } from '../../foundation/testing';
import type { VxEmptyState } from './vx-empty-state';
import './vx-empty-state';

it('shows what it is given, and room for buttons only when there are some', async () => {
  const empty = await draw<VxEmptyState>(html`<vx-empty-state label="No requests"></vx-empty-state>`);
  const parts = (): string[] =>
    [...empty.renderRoot.children]
      .filter((part) => part.checkVisibility())
      .map((part) => part.className || part.localName);
  expect(parts()).toEqual(['vx-text']);
  const events = heard(empty, 'icon-changed');
  empty.icon = 'calendar';
  empty.header = 'three lines '.repeat(30);
  empty.innerHTML = '<button slot="footer">Add</button>';
  await vi.waitFor(() => expect(parts()).toEqual(['vx-icon', 'header', 'vx-text', 'footer']));
  await settled(empty);
  expect(events).toEqual(['icon-changed']);
  const [icon, header] = empty.renderRoot.querySelectorAll<HTMLElement>('vx-icon, .header');
  expect({ icon: icon!.offsetHeight, header: header!.offsetHeight }).toEqual({ icon: 64, header: 48 });
});
