import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { buildProcedureHierarchy, type Procedure, type ProcedureRef } from '../core/records/procedures';
import { LinkProcedureComponent } from './link-procedure';
import { ProcedureListComponent } from './procedure-list';

/** 2000 procedures in five levels: 40 roots, and below each 49 in the four levels under it. */
function catalogue(): Procedure[] {
  const procedures: Procedure[] = [];
  const grow = (name: string, parents: ProcedureRef[], counts: number[]): void => {
    const id = `p${procedures.length}`;
    procedures.push({
      id,
      name,
      duration: '00:00:30',
      preSteps: '',
      postSteps: '',
      description: '',
      parentProcedure: parents.at(-1) ?? null,
      allParentProcedures: parents,
    });
    const [count = 0, ...further] = counts;
    const path = [...parents, { procedureId: id, procedureName: name }];
    for (let index = 1; index <= count; index += 1) grow(`${name} ${index}`, path, further);
  };
  for (let root = 1; root <= 40; root += 1) grow(`Procedure ${root}`, [], [7, 2, 1, 1]);
  return procedures;
}

/** The longest time between two frames, in milliseconds, while the page does what it is told. */
async function longestFrame(act: () => void, duration: number): Promise<number> {
  const nextFrame = (): Promise<number> => new Promise(requestAnimationFrame);
  await nextFrame();
  let before = await nextFrame();
  const end = before + duration;
  let longest = 0;
  act();
  while (before < end) {
    const now = await nextFrame();
    longest = Math.max(longest, now - before);
    before = now;
  }
  return longest;
}

function print(line: string): void {
  // eslint-disable-next-line no-console -- what the run is for
  console.log(line);
}

const median = (list: number[]): string =>
  list
    .slice(2)
    .toSorted((a, b) => a - b)[5]!
    .toFixed(0);

it('the tree of 2000 procedures', async () => {
  const procedures = catalogue();
  const linked = procedures.slice(10, 500).map(buildProcedureHierarchy);
  const times = { opening: [] as number[], searching: [] as number[], checking: [] as number[] };
  for (let round = 0; round < 12; round += 1) {
    let fixture!: ComponentFixture<LinkProcedureComponent>;
    const open = (): void => {
      fixture = TestBed.createComponent(LinkProcedureComponent);
      fixture.componentRef.setInput('proceduresList', procedures);
      fixture.componentRef.setInput('selectedProcedures', linked);
      fixture.detectChanges();
    };
    times.opening.push(await longestFrame(open, 200));
    const host = fixture.nativeElement as HTMLElement;
    const search = host.querySelector('vx-search')!;
    times.searching.push(await longestFrame(() => (search.value = 'dure 3'), 800));
    expect(host.querySelector('app-procedure-checkbox')!.textContent.trim()).toBe('Procedure 3');
    times.checking.push(await longestFrame(() => host.querySelector('vx-checkbox')!.click(), 200));
    fixture.destroy();
  }
  print(
    `2000 procedures: opening ${median(times.opening)} ms, searching ${median(times.searching)} ms, checking ${median(times.checking)} ms`,
  );
}, 60_000);

it('the list of 2000 linked procedures', async () => {
  const linked = catalogue().map(buildProcedureHierarchy);
  const times: number[] = [];
  for (let round = 0; round < 12; round += 1) {
    let fixture!: ComponentFixture<ProcedureListComponent>;
    const open = (): void => {
      fixture = TestBed.createComponent(ProcedureListComponent);
      fixture.componentRef.setInput('procedureConfig', { isEditing: true, accordion: true });
      fixture.componentRef.setInput('procedureList', linked);
      fixture.detectChanges();
    };
    times.push(await longestFrame(open, 1000));
    fixture.destroy();
  }
  print(`2000 linked procedures: listing ${median(times)} ms`);
}, 60_000);
