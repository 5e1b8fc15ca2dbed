import { html } from 'lit';
import '../button/vx-button';
import { draw, settled } from '../testing';
import type { VxPage } from './vx-page';
import './vx-page';

const root = document.documentElement;

describe('vx-page', () => {
  it('writes theme and dicom mark onto the root element', async () => {
    root.setAttribute('dicom', '');
    const page = await draw<VxPage>(html`<vx-page></vx-page>`);
    expect({ theme: root.getAttribute('theme'), dicom: root.hasAttribute('dicom') }).toEqual({
      theme: 'light',
      dicom: false,
    });
    page.theme = '';
    page.dicom = true;
    await settled(page);
    expect({ theme: root.hasAttribute('theme'), dicom: root.getAttribute('dicom') }).toEqual({
      theme: false,
      dicom: '',
    });
  });

  it('gives its children the full width, buttons that of their content', async () => {
    const page = await draw<VxPage>(
      html`<vx-page no-padding style="width: 800px"><vx-button label="A quite long label"></vx-button></vx-page>`,
    );
    expect((page.firstElementChild as HTMLElement).offsetWidth).toBeLessThan(185);
    page.append(document.createElement('div'));
    page.firstElementChild?.remove();
    expect((page.firstElementChild as HTMLElement).offsetWidth).toBe(800);
  });

  it('notices that the user pulls the spinner into view', async () => {
    const page = await draw<VxPage>(
      html`<vx-page pulltorefresh style="height: 300px"><div style="height: 900px"></div></vx-page>`,
    );
    const main = page.shadowRoot?.querySelector('.main') as HTMLElement;
    const scroll = async (top: number): Promise<void> => {
      main.scrollTop = top;
      await vi.waitFor(() => new Promise(requestAnimationFrame));
      main.dispatchEvent(new Event('scroll'));
      await settled(page);
    };
    expect(main.scrollTop).toBeGreaterThan(0);
    page.refreshing = true;
    await settled(page);
    await scroll(0);
    expect(page.refreshing).toBe(true);
    await scroll(1);
    expect(page.refreshing).toBe(false);
    page.refreshing = true;
    page.pulltorefresh = false;
    await settled(page);
    expect(page.refreshing).toBe(false);
  });
});
