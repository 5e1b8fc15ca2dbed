import { html } from 'lit';
import { userEvent } from 'vitest/browser';
import { draw, heard, settled } from '../../foundation/testing';
import type { VxAccordion } from './vx-accordion';
import './vx-accordion';

const part = (accordion: VxAccordion, selector: string): HTMLElement =>
  accordion.renderRoot.querySelector<HTMLElement>(selector)!;

describe('vx-accordion', () => {
  it('opens and closes by click, Enter and Space', async () => {
    const accordion = await draw<VxAccordion>(html`<vx-accordion><p id="text">Text</p></vx-accordion>`);
    const events = heard(accordion, 'expanded-changed');
    const text = accordion.firstElementChild!;
    const told = (): unknown => [part(accordion, '.header').role, part(accordion, '.header').ariaExpanded];
    expect(told()).toEqual(['button', 'false']);
    expect({
      isTextVisible: text.checkVisibility({ visibilityProperty: true }),
      height: accordion.offsetHeight,
    }).toEqual({ isTextVisible: false, height: 40 });
    await userEvent.click(part(accordion, '.header'));
    await vi.waitFor(() => expect(text.checkVisibility({ visibilityProperty: true })).toBe(true));
    for (const key of ['{Enter}', ' ', '{Enter}']) {
      await userEvent.keyboard(key);
      await settled(accordion);
    }
    expect({ expanded: accordion.expanded, events: events.length }).toEqual({ expanded: false, events: 4 });
  });

  it('does not tell that it is closed before the page has opened it', async () => {
    const accordion = document.createElement('vx-accordion');
    const told: boolean[] = [];
    accordion.addEventListener('expanded-changed', () => told.push(accordion.expanded));
    document.body.append(accordion);
    await settled(accordion);
    accordion.expanded = true;
    await settled(accordion);
    expect(told).toEqual([true]);
    accordion.remove();
  });

  it('leaves keys to the controls in its header', async () => {
    const accordion = await draw<VxAccordion>(html`
      <vx-accordion label="Hidden" icon="time">
        <div slot="header"><button>Edit</button><input /><span tabindex="0">Title</span></div>
      </vx-accordion>
    `);
    const [button, input, title] = accordion.querySelectorAll<HTMLElement>('button, input, span');
    button!.addEventListener('click', (event) => event.stopPropagation());
    const clicks = heard(button!, 'click');
    button!.focus();
    await userEvent.keyboard('{Enter}');
    await userEvent.keyboard(' ');
    input!.focus();
    await userEvent.keyboard(' ');
    expect({ clicks: clicks.length, expanded: accordion.expanded, label: part(accordion, '.label') }).toEqual({
      clicks: 2,
      expanded: false,
      label: null,
    });
    title!.focus();
    await userEvent.keyboard('{Enter}');
    expect(accordion.expanded).toBe(true);

    const [header, arrow] = ['.header', '.accordion-expand'].map((selector) => part(accordion, selector));
    expect([header!.role, arrow!.role, arrow!.ariaExpanded, arrow!.ariaLabel]).toEqual([
      null,
      'button',
      'true',
      'EditTitle',
    ]);

    title!.parentElement!.remove();
    await vi.waitFor(() => expect(part(accordion, '.label').textContent).toBe('Hidden'));
  });

  it('closes when it is disabled and stays closed afterwards', async () => {
    const accordion = await draw<VxAccordion>(html`<vx-accordion expanded></vx-accordion>`);
    const events = heard(accordion, 'expanded-changed', 'disabled-changed');
    accordion.disabled = true;
    await settled(accordion);
    await settled(accordion);
    expect({ expanded: accordion.expanded, tabIndex: part(accordion, '.header').tabIndex }).toEqual({
      expanded: false,
      tabIndex: -1,
    });
    accordion.disabled = false;
    await settled(accordion);
    expect({ expanded: accordion.expanded, events }).toEqual({
      expanded: false,
      events: ['disabled-changed', 'expanded-changed', 'disabled-changed'],
    });
  });
});
