import { CUSTOM_ELEMENTS_SCHEMA, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { kitElements } from '../../../kit/angular';
import { sharedComponents } from '../shared-components';

@Component({
  selector: 'app-test-page',
  imports: [sharedComponents, kitElements],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  template: `
    <x-tab id="today" data-label="Today" [appSetAppointmentsCount]="count()" />
    <x-tab id="month" active data-label="Month" [appSetAppointmentsCount]="count()" />
    <x-menu id="menu" appUnsetActive><span id="entry"></span></x-menu>
    <div id="list" style="height: 100px; overflow: auto" (appNearEnd)="report('end')">
      <p style="height: 1000px"></p>
    </div>
    <vx-tabs id="tabs" appVxuiTabWidthFix><vx-tab-item label="Today" /></vx-tabs>
    <vx-drawer id="drawer" position="bottom" appVxuiDrawerHeightFix />
  `,
})
class TestPage {
  readonly count = signal(0);
  reports: string[] = [];
  report(field: string): void {
    this.reports.push(field);
  }
}

describe('directives of elements', () => {
  type Field = HTMLElement & { value?: string | null; active?: boolean };
  const nextTurn = () => new Promise((resolve) => setTimeout(resolve));

  async function setUp() {
    const fixture = TestBed.createComponent(TestPage);
    document.body.append(fixture.nativeElement);
    await fixture.whenStable();
    await nextTurn();
    const page = fixture.componentInstance;
    const element = (id: string) => (fixture.nativeElement as HTMLElement).querySelector<Field>(`#${id}`)!;
    /** Gives the element a value, sends the event and answers how often a change was reported. */
    const send = (id: string, event: string, value = element(id).value) => {
      if (id !== 'name') element(id).value = value;
      page.reports = [];
      element(id).dispatchEvent(new Event(event, { bubbles: true }));
      return page.reports.length;
    };
    return { fixture, page, element, send };
  }

  it('writes attributes from a count', async () => {
    const { fixture, page, element } = await setUp();
    const written = () => [element('today').getAttribute('label'), element('month').getAttribute('label')];
    expect(written()).toEqual(['Today', 'Month']);
    page.count.set(12);
    await fixture.whenStable();
    await nextTurn();
    expect(written()).toEqual(['Today', 'Month (12)']);
    page.count.set(0);
    await fixture.whenStable();
    await nextTurn();
    expect(written()).toEqual(['Today', 'Month']);
  });

  it('takes the highlight from a clicked menu entry after the entry has set it', async () => {
    const { element, send } = await setUp();
    send('entry', 'click');
    element('menu').active = true;
    await nextTurn();
    expect(element('menu').active).toBe(false);
  });

  it('tells when a list was scrolled near its end', async () => {
    const { page, element } = await setUp();
    const list = element('list');
    const scroll = async (top: number) => {
      const scrolled = new Promise((resolve) => list.addEventListener('scroll', resolve, { once: true }));
      list.scrollTop = top;
      await scrolled;
    };
    await scroll(500);
    expect(page.reports).toEqual([]);
    await scroll(800);
    await vi.waitFor(() => expect(page.reports).toEqual(['end']));
  });

  it('spreads a strip of tabs whenever it draws its row, until the page is left', async () => {
    const { fixture, element } = await setUp();
    const strip = element('tabs') as HTMLElementTagNameMap['vx-tabs'];
    const widths = () => {
      const row = strip.shadowRoot!.querySelector<HTMLElement>('.items-wrapper')!;
      return [row.style.minWidth, (row.firstElementChild as HTMLElement).style.width];
    };
    const drawAnew = async () => {
      strip.noScroll = true;
      await strip.updateComplete;
      strip.noScroll = false;
      await strip.updateComplete;
      await nextTurn();
      return widths();
    };
    expect([strip.style.minWidth, ...widths()]).toEqual(['100%', '100%', 'initial']);
    expect(await drawAnew()).toEqual(['100%', 'initial']);
    fixture.destroy();
    document.body.append(strip);
    expect(await drawAnew()).toEqual(['', '']);
    strip.remove();
  });

  it('lets a bottom drawer be as high as its content', async () => {
    const { element } = await setUp();
    const panel = element('drawer').shadowRoot!.querySelector<HTMLElement>('.drawer-wrapper')!;
    expect(panel.style.minHeight).toBe('initial');
  });
});
