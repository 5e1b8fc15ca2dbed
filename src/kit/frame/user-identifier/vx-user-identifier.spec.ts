import { html } from 'lit';
import { page, userEvent } from 'vitest/browser';
import { draw, heard, settled } from '../../foundation/testing';
import type { VxUserIdentifier } from './vx-user-identifier';
import './vx-user-identifier';

const part = (user: VxUserIdentifier, selector: string) => user.shadowRoot!.querySelector<HTMLElement>(selector);

describe('vx-user-identifier', () => {
  it.each([
    [html`<vx-user-identifier name="maria del carmen ruiz"></vx-user-identifier>`, 'MR'],
    [html`<vx-user-identifier name="  Ann"></vx-user-identifier>`, 'A'],
    [html`<vx-user-identifier name="ann  lee" initials="abc"></vx-user-identifier>`, 'AC'],
    [html`<vx-user-identifier name="Ann" initials="x" image="user-avatar"></vx-user-identifier>`, 'user-avatar'],
    [html`<vx-user-identifier name="Ann" image="patient" unauthenticated></vx-user-identifier>`, 'user-avatar'],
    [html`<vx-user-identifier unauthenticated></vx-user-identifier>`, 'user'],
    [html`<vx-user-identifier></vx-user-identifier>`, ''],
  ])('shows initials or an icon (%#)', async (template, expected) => {
    const circle = part(await draw<VxUserIdentifier>(template), '.circle')!;
    expect(circle.querySelector('vx-icon')?.icon ?? circle.textContent).toBe(expected);
  });

  it('tells a name in full only where it is cut off', async () => {
    const user = await draw<VxUserIdentifier>(
      html`<vx-user-identifier
        name="A name that is much too long for its line"
        info="Administrator"
      ></vx-user-identifier>`,
    );
    const enter = (line: string) => part(user, line)!.dispatchEvent(new MouseEvent('mouseenter'));
    enter('.name');
    const tooltip = user.shadowRoot!.querySelector('vx-tooltip')!;
    expect({ visible: tooltip.visible, label: tooltip.label }).toEqual({ visible: true, label: user.name });
    enter('.info');
    expect(tooltip.visible).toBe(false);
    user.name = 'Ann Lee';
    await settled(user);
    enter('.name');
    expect(tooltip.visible).toBe(false);
  });

  it('is reached and pressed by keyboard', async () => {
    const user = await draw<VxUserIdentifier>(html`<vx-user-identifier name="Ann Lee"></vx-user-identifier>`);
    const events = heard(user, 'click');
    await userEvent.tab();
    expect(user.classList.contains('focus')).toBe(true);
    await userEvent.keyboard('{Enter} ');
    expect(events).toHaveLength(2);
    user.blur();
    expect(user.classList.contains('focus')).toBe(false);
  });

  it('tells of each attribute that is set, not of each property', async () => {
    const user = await draw<VxUserIdentifier>(html`<vx-user-identifier name="Ann"></vx-user-identifier>`);
    const events = heard(user, 'name-changed', 'info-changed');
    user.setAttribute('name', 'Ann');
    user.name = 'Ann';
    user.info = 'Requester';
    await settled(user);
    expect(events).toEqual(['name-changed', 'info-changed']);
  });

  it('shrinks to its circle in the access bar of a narrow window', async () => {
    const user = await draw<VxUserIdentifier>(
      html`<vx-user-identifier access-context name="Ann Lee"></vx-user-identifier>`,
    );
    const widths: boolean[] = [];
    for (const width of [1100, 1025]) {
      await page.viewport(width, 900);
      await vi.waitFor(() => expect(innerWidth).toBe(width));
      widths.push(part(user, '.lines')!.checkVisibility());
    }
    expect(widths).toEqual([true, false]);
    await page.viewport(1440, 900);
  });
});
