import { buildProcedureHierarchy, durationInMinutes, durationOf, sumProcedureDurations } from './procedures';

describe('procedures', () => {
  it.each([
    [['00:00:05', '00:00:00'], '05 mins'],
    [['00:01:30'], '90 mins'],
    [['01:00:00', '00:01:30'], '1530 mins'],
    [[], ''],
    [undefined, ''],
  ])('of %s take "%s"', (durations, text) => {
    expect(sumProcedureDurations(durations?.map((duration) => ({ duration })))).toBe(text);
  });

  it.each([
    [0, '00:00:00'],
    [90, '00:01:30'],
    [1441, '01:00:01'],
    [4320, '03:00:00'],
  ])('of %i minutes are written %s', (minutes, duration) => {
    expect([durationOf(minutes), durationInMinutes(duration)]).toEqual([duration, minutes]);
  });

  it('are kept with the way from the root', () => {
    const parents = ['Imaging', 'CT'].map((procedureName) => ({ procedureId: procedureName, procedureName }));
    const head = { id: '7', name: 'CT Head', allParentProcedures: parents };
    expect(buildProcedureHierarchy(head)).toEqual({
      procedureId: '7',
      procedureName: 'CT Head',
      parentHierarchy: 'Imaging>CT>CT Head',
    });
    expect(buildProcedureHierarchy({ id: '1', name: 'Imaging' }).parentHierarchy).toBe('Imaging');
  });
});
