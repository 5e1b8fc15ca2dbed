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
  const becomes = async (active: boolean[], shown: boolean[]) => {
    await fixture.whenStable();
    await vi.waitFor(() => {
      const boxes = find('vx-checkbox') as HTMLElementTagNameMap['vx-checkbox'][];
      const rows = find('.row').map(({ offsetHeight }) => offsetHeight > 0);
      expect([boxes.map((box) => box.active), rows]).toEqual([active, shown]);
    });
  };
  await becomes([false, true], [true, true]);
  expect(find('vx-text').map((text) => text.textContent)).toEqual(['A', long]);
  expect(find('vx-tooltip')).toHaveLength(1);

  find('vx-text')[0]!.click();
  expect(page.selected.map(({ id }) => id)).toEqual(['b', 'a']);
  find('vx-icon')[0]!.click();
  await becomes([true, true], [true, false]);
  find('vx-text')[1]!.click();
  expect(page.emitted.map((list) => list.map(({ id }) => id))).toEqual([['b', 'a'], ['a']]);
  await becomes([true, false], [true, true]);
  fixture.nativeElement.remove();
});
