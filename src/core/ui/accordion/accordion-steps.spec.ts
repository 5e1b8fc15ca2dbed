import { type AccordionStep, prepareCards, toggleStep } from './accordion-steps';

const step = (id: string, level: number, parent?: string): AccordionStep => ({
  id,
  label: id.toUpperCase(),
  level,
  parent,
});
const data = [{ anyName: [step('a', 0), step('b', 1, 'a'), step('c', 2, 'b'), step('d', 1, 'a'), step('e', 0)] }];

describe('steps of the accordion', () => {
  it('knows which steps can be opened and which are checked', () => {
    const [card] = prepareCards(data, [{ id: 'c', label: 'C' }]);
    expect(card!.accordionStepper.map(({ isExpandable }) => isExpandable)).toEqual([true, true, false, false, false]);
    expect(card!.accordionStepper.filter(({ checked }) => checked).map(({ id }) => id)).toEqual(['c']);
    expect(prepareCards([{ empty: [] }], [])).toEqual([{ accordionStepper: [] }]);
  });

  it('closes and opens everything below a step', () => {
    const shown = (steps: ReturnType<typeof toggleStep>) => steps.map(({ status, arrow }) => `${status} ${arrow}`);
    const steps = prepareCards(data, [])[0]!.accordionStepper;
    const closed = toggleStep(steps, 0);
    expect(shown(closed)).toEqual(['open down', 'close down', 'close down', 'close down', 'open up']);
    expect(toggleStep(closed, 0)).toEqual(steps);
    expect(shown(toggleStep(steps, 4))).toEqual(['open up', 'open up', 'open up', 'open up', 'open down']);
    const again = prepareCards([{ accordionStepper: closed }], [])[0]!.accordionStepper;
    expect(shown(again)).toEqual(['open down', 'open down', 'open down', 'open down', 'open up']);
  });
});
