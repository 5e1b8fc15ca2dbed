import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AccordionComponent } from './accordion';
import type { AccordionEntry } from './accordion-steps';

const long = 'A label of more than forty characters is cut';

@Component({
  selector: 'app-test-page',
  imports: [AccordionComponent],
  template: `<app-accordion
    [accordionData]="data"
    [selectedObjects]="selected"
    (afterCheked)="emitted.push($event)"
  />`,
})
class TestPage {
  readonly data = [
    {
      steps: [
        { id: 'a', label: 'A', level: 0 },
        { id: 'b', label: long, level: 1, parent: 'a' },
      ],
    },
  ];
  readonly selected: AccordionEntry[] = [{ id: 'b', label: long }];
  readonly emitted: AccordionEntry[][] = [];
}

it('app-accordion checks steps in the owner’s list and hides what lies below a step', async () => {
  const fixture = TestBed.createComponent(TestPage);
  document.body.append(fixture.nativeElement);
  const page = fixture.componentInstance;
  const find = (selector: string) => [
    ...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>(selector),
  ];
  const state = async () => {
    await fixture.whenStable();
    await new Promise((resolve) => setTimeout(resolve, 150));
    const boxes = find('vx-checkbox') as HTMLElementTagNameMap['vx-checkbox'][];
    return [boxes.map(({ active }) => active), find('.row').map(({ offsetHeight }) => offsetHeight > 0)];
  };
  expect(await state()).toEqual([
    [false, true],
    [true, true],
  ]);
  expect(find('vx-text').map((text) => text.textContent)).toEqual(['A', long]);
  expect(find('vx-tooltip')).toHaveLength(1);

  find('vx-text')[0]!.click();
  expect(page.selected.map(({ id }) => id)).toEqual(['b', 'a']);
  find('vx-icon')[0]!.click();
  expect(await state()).toEqual([
    [true, true],
    [true, false],
  ]);
  find('vx-text')[1]!.click();
  expect(page.emitted.map((list) => list.map(({ id }) => id))).toEqual([['b', 'a'], ['a']]);
  expect(await state()).toEqual([
    [true, false],
    [true, true],
  ]);
  fixture.nativeElement.remove();
});
