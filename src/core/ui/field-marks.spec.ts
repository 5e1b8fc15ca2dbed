import { CUSTOM_ELEMENTS_SCHEMA, Component, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FieldDirective, FieldMarks } from './field-marks';

@Component({
  selector: 'app-test-form',
  imports: [FieldDirective],
  providers: [FieldMarks],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  template: `
    @if (hasName()) {
      <x-field appField="name" />
    }
    <x-field appField="city" [error]="isCityWrong()" />
    @for (entry of entries(); track entry) {
      <x-field appField="visit_date_{{ $index }}" />
    }
  `,
})
class TestForm {
  readonly marks = inject(FieldMarks);
  readonly hasName = signal(true);
  readonly isCityWrong = signal(false);
  readonly entries = signal(['a', 'b', 'c']);
}

describe('FieldMarks', () => {
  function setUp() {
    const fixture = TestBed.createComponent(TestForm);
    const { marks } = fixture.componentInstance;
    const shown = async () => {
      await fixture.whenStable();
      const fields = [...fixture.nativeElement.querySelectorAll('x-field')] as (HTMLElement &
        Record<string, unknown>)[];
      return fields.filter(({ error }) => error).map(({ id, errorMessage }) => `${id}: ${errorMessage}`);
    };
    return { form: fixture.componentInstance, marks, shown };
  }

  it('shows marks on the fields of the page and nowhere else', async () => {
    const { form, marks, shown } = setUp();
    marks.mark('name', 'too early');
    expect(await shown()).toEqual([]);
    marks.mark('name', 'Name is missing');
    marks.mark('unknown', 'no such field');
    expect(await shown()).toEqual(['name: Name is missing']);
    expect({ any: marks.any(), name: marks.any(['name']), others: marks.any(['city', 'unknown']) }).toEqual({
      any: true,
      name: true,
      others: false,
    });
    marks.clear('name');
    expect({ shown: await shown(), any: marks.any() }).toEqual({ shown: [], any: false });

    marks.mark('name', 'Name is missing');
    form.hasName.set(false);
    await shown();
    expect({ any: marks.any(), isNameShown: marks.isShown('name') }).toEqual({ any: false, isNameShown: false });
    form.hasName.set(true);
    expect(await shown()).toEqual([]);
  });

  it('leaves the error state to a form that binds it', async () => {
    const { form, marks, shown } = setUp();
    await shown();
    marks.mark('city', 'City is missing');
    expect(await shown()).toEqual([]);
    form.isCityWrong.set(true);
    marks.mark('city', 'City is too long');
    await shown();
    expect(document.getElementById('city')).toMatchObject({ errorMessage: 'City is too long' });
  });

  it('lets marks follow their entries when one is removed', async () => {
    const { form, marks, shown } = setUp();
    await shown();
    ['first', 'second', 'third'].forEach((message, entry) => marks.mark(`visit_date_${entry}`, message));
    form.entries.set(['a', 'c']);
    marks.removeEntry(1);
    expect(await shown()).toEqual(['visit_date_0: first', 'visit_date_1: third']);
    expect({ isShown: marks.isShown('visit_date_2'), message: marks.message('visit_date_2') }).toEqual({
      isShown: false,
      message: undefined,
    });
  });
});
