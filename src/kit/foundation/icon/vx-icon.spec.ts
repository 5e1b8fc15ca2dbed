import { html } from 'lit';
import { draw, heard, settled } from '../testing';
import { loadAllNames, pictogram } from './pictogram';
import type { VxIcon } from './vx-icon';
import '../loader';

function codes(name: string, size = 'm', coloured = false): string {
  return pictogram(name, size, coloured)
    .map(({ glyph, color }) => glyph.charCodeAt(0).toString(16).toUpperCase() + (color ? ` ${color}` : ''))
    .join();
}

describe('pictogram', () => {
  it.each([
    ['edit', 'm', false, 'E003'],
    ['help', 's', false, 'EBF4'],
    ['cancel', 'xs', false, 'E002'],
    ['open-link', 'l', false, ''],
    ['error', 's', false, 'E957 rgb(var(--functional-red)),E958 #fff'],
    ['error', 'xs', true, 'E950,E031 rgb(var(--ui-7))'],
    ['image-not-available', 'm', false, 'EA7F,E996 rgb(var(--functional-red)),E997 #fff'],
    ['right-atria-contours', 'm', false, 'EE77,EE78 rgba(var(--ui-1), var(--opacity-4))'],
    ['no-such-icon', 'm', false, ''],
  ])('%s at %s, coloured: %s', async (name, size, coloured, expected) => {
    await loadAllNames();
    expect(codes(name, size, coloured)).toBe(expected);
  });
});

describe('vx-icon', () => {
  it('takes no space without an icon and its size with one', async () => {
    const icon = await draw<VxIcon>(html`<vx-icon></vx-icon>`);
    expect(icon.offsetWidth).toBe(0);
    icon.icon = 'edit';
    await settled(icon);
    expect(icon).toMatchObject({ offsetWidth: 32, offsetHeight: 32 });
    expect(icon.shadowRoot?.querySelector('.first')?.textContent?.trim()).toBe('\uE003');
  });

  it('announces its defaults once, to its own listeners alone', async () => {
    const icon = document.createElement('vx-icon');
    const names = ['icon-changed', 'size-changed', 'button-changed', 'toggle-changed', 'active-changed'];
    const events = heard(icon, ...names);
    const above = heard(document.body, ...names);
    document.body.replaceChildren(icon);
    await settled(icon);
    expect(events).toEqual(['size-changed', 'button-changed', 'toggle-changed']);
    expect(above).toEqual([]);
  });

  it('is a button with a name only when asked to be', async () => {
    const plain = await draw(html`<vx-icon icon="edit"></vx-icon>`);
    expect([plain.tabIndex, plain.role]).toEqual([-1, null]);
    const button = await draw<VxIcon>(html`<vx-icon icon="sort-custom" button toggle></vx-icon>`);
    expect([button.tabIndex, button.role, button.ariaLabel]).toEqual([0, 'button', 'sort custom']);
    button.click();
    expect(button.active).toBe(true);
    button.click();
    expect(button.active).toBe(false);
  });

  it('shows a capped count, a dot for an empty one, and pictures', async () => {
    const icon = await draw<VxIcon>(html`<vx-icon icon="edit" badge="1500"></vx-icon>`);
    const badge = icon.shadowRoot?.querySelector('vx-badge');
    await badge?.updateComplete;
    expect(badge?.shadowRoot?.textContent).toBe('999+');
    icon.badge = '';
    await settled(icon);
    await badge?.updateComplete;
    expect(badge?.offsetWidth).toBe(8);
    icon.icon = "url('assets/icons/orvanta.svg')";
    await settled(icon);
    const first = icon.shadowRoot?.querySelector<HTMLElement>('.first');
    expect([first?.style.backgroundImage, first?.textContent?.trim()]).toEqual(['url("assets/icons/orvanta.svg")', '']);
  });

  it('hears the keyboard also when it had the focus before it drew itself', async () => {
    const icon = Object.assign(document.createElement('vx-icon'), { icon: 'edit', button: true });
    icon.style.display = 'block';
    document.body.append(icon);
    icon.focus();
    await icon.updateComplete;
    const clicks = heard(icon, 'click');
    icon.dispatchEvent(new KeyboardEvent('keyup', { code: 'Enter' }));
    expect(clicks).toHaveLength(1);
    icon.remove();
  });
});
