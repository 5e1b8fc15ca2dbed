import { CUSTOM_ELEMENTS_SCHEMA, Component, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { FieldMarks } from '../field-marks';
import { UiKitModule } from '../../../kit/angular';
import { SharedComponentsModule } from '../shared-components';

@Component({
  selector: 'app-test-page',
  imports: [SharedComponentsModule, UiKitModule],
  providers: [FieldMarks],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  template: `
    <x-field id="validated" error appFieldValidation />
    <x-field appField="marked" appFieldValidation />
    <x-tab id="today" data-label="Today" [appSetAppointmentsCount]="count()" />
    <x-tab id="month" active data-label="Month" [appSetAppointmentsCount]="count()" />
    <x-field id="reason" [appShowHideAttribute]="{ error: count() > 0 }" />
    <x-dropdown id="code" appActiveChanged (valueChanged)="report('code')"><x-option id="option" /></x-dropdown>
    <input id="name" [formControl]="name" appKeyUpChanges (valueChanged)="report('name')" />
    <x-date id="date" appUnsavedChanges (valueChanged)="report('date')" />
    <x-menu id="menu" appUnsetActive><span id="entry"></span></x-menu>
    <div id="list" style="height: 100px; overflow: auto" (appNearEnd)="report('end')">
      <p style="height: 1000px"></p>
    </div>
    <vx-tabs id="tabs" appVxuiTabWidthFix><vx-tab-item label="Today" /></vx-tabs>
    <vx-drawer id="drawer" position="bottom" appVxuiDrawerHeightFix />
  `,
})
class TestPage {
  readonly marks = inject(FieldMarks);
  readonly count = signal(0);
  readonly name = new FormControl('Ann');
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

  it('clears the error of a field that holds a value', async () => {
    const { page, element, send } = await setUp();
    page.marks.mark('marked', 'Missing');
    send('marked', 'value-changed', 'x');
    expect(page.marks.any()).toBe(false);
    send('validated', 'value-changed', '');
    expect(element('validated').hasAttribute('error')).toBe(true);
    send('validated', 'value-changed', 'x');
    expect(element('validated').hasAttribute('error')).toBe(false);
  });

  it('writes attributes from a count', async () => {
    const { fixture, page, element } = await setUp();
    const written = () => [
      element('today').getAttribute('label'),
      element('month').getAttribute('label'),
      element('reason').getAttribute('error'),
    ];
    expect(written()).toEqual(['Today', 'Month', null]);
    page.count.set(12);
    await fixture.whenStable();
    await nextTurn();
    expect(written()).toEqual(['Today', 'Month (12)', '']);
    page.count.set(0);
    await fixture.whenStable();
    await nextTurn();
    expect(written()).toEqual(['Today', 'Month', null]);
  });

  it('reports a value picked in a dropdown, and none that the page has set', async () => {
    const { send } = await setUp();
    expect(send('code', 'active-changed', '+1')).toBe(0);
    send('code', 'click');
    expect([send('option', 'active-changed', '+1'), send('option', 'active-changed', '')]).toEqual([0, 0]);
    expect([send('option', 'active-changed', '+91'), send('code', 'active-changed', '+91')]).toEqual([1, 1]);
    send('code', 'click', '');
    expect(send('option', 'active-changed', '+1')).toBe(1);
  });

  it('reports typed changes while the text differs', async () => {
    const { page, send } = await setUp();
    send('name', 'focus');
    expect(send('name', 'keyup')).toBe(0);
    page.name.setValue('Anne');
    expect([send('name', 'keyup'), send('name', 'keyup')]).toEqual([1, 1]);
    page.name.setValue('Ann');
    expect(send('name', 'keyup')).toBe(0);
  });

  it('reports the first date chosen after a click, and a cleared one', async () => {
    const { send } = await setUp();
    expect([send('date', 'value-changed', '03/05/2026'), send('date', 'value-changed', null)]).toEqual([0, 1]);
    send('date', 'click', '03/05/2026');
    expect(send('date', 'value-changed', '03/05/2026')).toBe(0);
    send('date', 'click');
    expect([send('date', 'value-changed', '03/06/2026'), send('date', 'value-changed', '03/07/2026')]).toEqual([1, 0]);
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
    const scroll = async (top: number) => {
      element('list').scrollTop = top;
      await new Promise((resolve) => setTimeout(resolve, 100));
      return page.reports.length;
    };
    expect(await scroll(500)).toBe(0);
    expect(await scroll(800)).toBe(1);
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
