export interface AccordionEntry {
  label: string;
  id: string;
}

/** A step as a page gives it; the steps of a card stand in display order and form a tree by level. */
export interface AccordionStep extends AccordionEntry {
  /** 0 for the top level. */
  level: number;
  /** The id of the step above it. */
  parent?: string | null;
  /** "up" while the steps below it are shown. */
  arrow?: 'up' | 'down';
}

/** A card's first key holds its steps, whatever the key's name. */
export type AccordionCard = Record<string, AccordionStep[]>;

export interface PreparedStep extends AccordionStep {
  status: 'open' | 'close';
  arrow: 'up' | 'down';
  checked: boolean;
  isExpandable: boolean;
}

export interface PreparedCard {
  accordionStepper: PreparedStep[];
}

/** Completes copies of the steps, so that opening and closing never reaches the page's own data. */
export function prepareCards(
  cards: readonly (AccordionCard | PreparedCard)[],
  selected: readonly AccordionEntry[],
): PreparedCard[] {
  return (JSON.parse(JSON.stringify(cards)) as AccordionCard[]).map((card) => ({
    accordionStepper: (Object.values(card)[0] ?? []).map((step, index, steps) => ({
      ...step,
      status: 'open',
      arrow: step.arrow ?? 'up',
      checked: selected.some(({ id }) => id === step.id),
      isExpandable: (steps[index + 1]?.level ?? 0) > step.level,
    })),
  }));
}

/** Shows or hides everything below a step and turns its arrow. */
export function toggleStep(steps: readonly PreparedStep[], index: number): PreparedStep[] {
  const toggled = steps[index];
  if (!toggled) return [...steps];
  const opens = toggled.arrow === 'down';
  const below = steps.slice(index + 1);
  const end = below.findIndex(({ level }) => level <= toggled.level);
  const descendants = new Set(end < 0 ? below : below.slice(0, end));
  return steps.map((step) => {
    if (step === toggled) return { ...step, arrow: opens ? 'up' : 'down' };
    return descendants.has(step) ? { ...step, status: opens ? 'open' : 'close', arrow: opens ? 'up' : 'down' } : step;
  });
}
