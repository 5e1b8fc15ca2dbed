import { CUSTOM_ELEMENTS_SCHEMA, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { SetAppointmentsCountDirective } from './set-appointments-count-directive';
import { UnsetActiveDirective } from './unset-active-directive';

@Component({
  selector: 'app-test-page',
  imports: [SetAppointmentsCountDirective, UnsetActiveDirective],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  template: `
    <x-tab id="today" data-label="Today" [appSetAppointmentsCount]="count()" />
    <x-tab id="month" active data-label="Month" [appSetAppointmentsCount]="count()" />
    <x-menu id="menu" appUnsetActive><span id="entry"></span></x-menu>
  `,
})
class TestPage {
  readonly count = signal(0);
}

describe('directives of elements', () => {
  type Field = HTMLElement & { active?: boolean };
  const nextTurn = () => new Promise((resolve) => setTimeout(resolve));

  async function setUp() {
    const fixture = TestBed.createComponent(TestPage);
    document.body.append(fixture.nativeElement);
    await fixture.whenStable();
    await nextTurn();
    const page = fixture.componentInstance;
    const element = (id: string) => (fixture.nativeElement as HTMLElement).querySelector<Field>(`#${id}`)!;
    return { fixture, page, element };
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
    const { element } = await setUp();
    element('entry').click();
    element('menu').active = true;
    await nextTurn();
    expect(element('menu').active).toBe(false);
  });
});
