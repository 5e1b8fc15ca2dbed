import { Component, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { userEvent } from 'vitest/browser';
import type { LinkedProcedure, Procedure } from '../core/records/procedures';
import { ProcedureSearchComponent } from './procedure-search';
import { ProcedureService } from '../core/clients/procedure-service';

const linked = (parentHierarchy: string): LinkedProcedure => {
  const procedureName = parentHierarchy.split('>').at(-1)!;
  return { procedureId: `id-${procedureName}`, procedureName, parentHierarchy };
};

@Component({
  selector: 'app-test-page',
  imports: [ProcedureSearchComponent],
  template: `<app-procedure
      [isEditModeOn]="isEditMode()"
      [userProcedure]="chips()"
      isFilteredProcedure
      (procedureModified)="chips.set($event)"
      (selectedProcedures)="selected = $event"
    /><input id="other" />`,
})
class TestPage {
  readonly isEditMode = signal(true);
  readonly chips = signal<LinkedProcedure[]>([]);
  readonly picker = viewChild.required(ProcedureSearchComponent);
  selected: string[] = [];
}

describe('app-procedure', () => {
  async function setUp() {
    /** The calls in their order, each answered by its subject. */
    const calls: { call: string; answer: Subject<unknown> }[] = [];
    const method =
      (name: string) =>
      (...args: unknown[]) => {
        const answer = new Subject<unknown>();
        calls.push({ call: [name, ...args].join(' '), answer });
        return answer;
      };
    TestBed.configureTestingModule({
      providers: [
        {
          provide: ProcedureService,
          useValue: {
            getParentProcedure: method('roots'),
            getProcedureByName: method('search'),
            getProcedureDetails: method('details'),
          },
        },
      ],
    });
    const fixture = TestBed.createComponent(TestPage);
    const host = fixture.nativeElement as HTMLElement;
    await fixture.whenStable();
    const field = () => host.querySelector('vx-dropdown')!;
    const input = () => field().shadowRoot!.querySelector('vx-input-text')!.shadowRoot!.querySelector('input')!;
    const settle = async () => {
      await new Promise((resolve) => setTimeout(resolve, 20));
      await fixture.whenStable();
    };
    const answer = async (data: unknown) => {
      calls.at(-1)!.answer.next({ data });
      calls.at(-1)!.answer.complete();
      await settle();
    };
    const record = (path: string) => {
      const names = path.split('>');
      const allParentProcedures = names
        .slice(0, -1)
        .map((procedureName) => ({ procedureId: `id-${procedureName}`, procedureName }));
      return { id: `id-${names.at(-1)}`, name: names.at(-1), allParentProcedures } as Procedure;
    };
    const options = () => [...host.querySelectorAll('vx-menu-item')].map(({ label }) => label);
    const pick = async (label: string) => {
      await userEvent.click(host.querySelector(`vx-menu-item[label="${label}"]`)!);
      await settle();
    };
    const chips = () => fixture.componentInstance.chips().map(({ parentHierarchy }) => parentHierarchy);
    return {
      fixture,
      page: fixture.componentInstance,
      host,
      calls,
      field,
      input,
      settle,
      answer,
      record,
      options,
      pick,
      chips,
    };
  }

  it('picks the procedure whose name was typed when the field is left, and none that is only like it', async () => {
    const { host, input, answer, record, chips } = await setUp();
    const found = ['Imaging>CT>CT Head', 'Imaging>CT>CT Head and neck'].map(record);
    for (const [typed, picked] of [
      ['ct he', []],
      ['ct head', ['Imaging>CT>CT Head']],
    ] as const) {
      await userEvent.fill(input(), typed);
      await answer(found);
      host.querySelector<HTMLElement>('#other')!.focus();
      expect(chips()).toEqual(picked);
    }
  });

  it('picks a whole name also when its answer comes after the field was left', async () => {
    const { input, field, answer, record, chips } = await setUp();
    await userEvent.type(input(), 'ct head');
    await userEvent.tab();
    await answer([record('Imaging>CT>CT Head')]);
    expect([chips(), field().value]).toEqual([['Imaging>CT>CT Head'], '']);
  });

  it('lets Home, End and a click into the text only move the caret', async () => {
    const { calls, input, answer, record, options, settle } = await setUp();
    await userEvent.type(input(), 'T H');
    await answer([record('Imaging>CT>CT Head')]);
    await userEvent.keyboard('{Home}C{End}e');
    await settle();
    expect([input().value, calls.at(-1)!.call]).toEqual(['CT He', 'search CT He']);
    await answer([record('Imaging>CT>CT Head')]);
    // The label lies over the upper half.
    await userEvent.click(input(), { position: { x: 20, y: input().offsetHeight - 8 } });
    await userEvent.keyboard('{End}a');
    await settle();
    expect([input().value, calls.at(-1)!.call]).toEqual(['CT Hea', 'search CT Hea']);
    await answer([record('Imaging>CT>CT Head')]);
    expect(options()).toEqual(['Imaging>CT>CT Head']);
  });

  it('shows the ends of long paths, where alone some of them differ, and keeps chips in a narrow place', async () => {
    const { fixture, page, host, field, answer, record } = await setUp();
    host.style.width = '200px';
    page.chips.set([linked('Imaging>MRI>MRI Joint>MRI Knee>MRI Knee left')]);
    await fixture.whenStable();
    const right = (selector: string) => host.querySelector(selector)!.getBoundingClientRect().right;
    expect(right('vx-tag')).toBeLessThanOrEqual(right('app-procedure'));
    const chip = host.querySelector('vx-tag')!;
    expect(chip.label).toBe('Ima>MRI>MRI>MRI>MRI Knee left');
    const text = chip.shadowRoot!.querySelector('.tag-label')!;
    expect(text.scrollWidth).toBeLessThanOrEqual(text.clientWidth);
    await userEvent.click(field());
    await answer(['left', 'right'].map((side) => record(`Imaging>MRI>MRI Joint>MRI Knee>MRI Knee ${side}`)));
    const labels = [...host.querySelectorAll('vx-menu-item')].map((item) =>
      item.shadowRoot!.querySelector('.menu-item-label')!,
    );
    expect(labels.map(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toEqual([0, 0]);
  });

  it('leads down the tree, and a finer pick takes the place of the one before', async () => {
    const { calls, field, settle, answer, record, options, pick, chips } = await setUp();
    await userEvent.click(field());
    await answer([record('Imaging'), record('Nursing')]);
    expect({ options: options(), active: field().active }).toEqual({ options: ['Imaging', 'Nursing'], active: true });
    await pick('Imaging');
    expect([calls.at(-1)!.call, chips()]).toEqual(['details id-Imaging true', ['Imaging']]);
    await answer({ finerProcedure: [record('MRI'), record('CT')] });
    await pick('Imaging>MRI');
    await answer({ finerProcedure: [record('Knee')] });
    await pick('Imaging>MRI>Knee');
    await answer({});
    expect({ chips: chips(), options: options(), active: field().active }).toEqual({
      chips: ['Imaging>MRI>Knee'],
      options: [],
      active: false,
    });

    // From here on nothing is replaced.
    await userEvent.click(field());
    await answer([record('Imaging')]);
    await pick('Imaging');
    await answer({ finerProcedure: [record('MRI')] });
    await userEvent.click(document.querySelector('#other')!);
    await userEvent.click(field());
    await answer([record('Nursing')]);
    await pick('Nursing');
    await settle();
    expect(chips()).toEqual(['Imaging>MRI>Knee', 'Imaging', 'Nursing']);
  });

  it('searches for the last name of a path, and only the newest answer counts', async () => {
    const { calls, field, input, settle, answer, record, options } = await setUp();
    await userEvent.type(input(), 'Imaging>k');
    await userEvent.type(input(), 'n');
    await settle();
    expect(calls.slice(-2).map(({ call }) => call)).toEqual(['search k', 'search kn']);
    await answer([record('Imaging>MRI>Knee')]);
    calls.at(-2)!.answer.next({ data: [record('Kidney')] });
    await settle();
    expect(options()).toEqual(['Imaging>MRI>Knee']);
    await userEvent.keyboard('{ArrowDown}{Enter}');
    await settle();
    expect([calls.at(-1)!.call, field().value]).toEqual(['details id-Knee true', '']);
    await userEvent.keyboard('x');
    await userEvent.fill(input(), '  ');
    await settle();
    expect(calls.at(-1)!.call).toBe('roots');
  });

  it('tells when nothing is found and when the search fails', async () => {
    const { calls, field, input, settle, answer, options } = await setUp();
    await userEvent.type(input(), 'x');
    await answer([]);
    expect({ options: options(), active: field().active }).toEqual({ options: ['No procedures found.'], active: true });
    await userEvent.type(input(), 'y');
    await settle();
    calls.at(-1)!.answer.error(new Error('offline'));
    await settle();
    expect({ options: options(), error: field().error, active: field().active }).toEqual({
      options: [],
      error: true,
      active: false,
    });
    await userEvent.type(input(), 'z');
    await settle();
    expect(field().error).toBe(false);
  });

  it('shows four chips first, which can be removed or, when only read, chosen', async () => {
    const { page, host, settle, chips } = await setUp();
    page.chips.set(['Cardiology>Echo>Stress test', 'B', 'C', 'D', 'E'].map(linked));
    await settle();
    const tags = () => [...host.querySelectorAll('vx-tag')];
    expect([tags().length, tags()[0]!.label, host.querySelector('#moreProcedure')!.textContent]).toEqual([
      4,
      'Car>Ech>Stress test',
      '+1 more',
    ]);
    tags()[1]!.shadowRoot!.querySelector<HTMLElement>('#clear')!.click();
    await settle();
    expect(chips()).toEqual(['Cardiology>Echo>Stress test', 'C', 'D', 'E']);

    page.isEditMode.set(false);
    page.chips.set([linked('B')]);
    await settle();
    expect({ active: tags()[0]!.active, selected: page.selected }).toEqual({ active: true, selected: ['id-B'] });
    await userEvent.click(tags()[0]!);
    await settle();
    expect({ active: tags()[0]!.active, selected: page.selected }).toEqual({ active: false, selected: [] });
    page.chips.set([]);
    await settle();
    expect(host.textContent).toContain('Filtered Procedures (0)No Procedures linked');
  });
});
