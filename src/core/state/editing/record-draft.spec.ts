import { computed } from '@angular/core';
import { patchBetween, RecordDraft } from './record-draft';

interface Visit {
  name: string;
  at?: string | Date;
  note?: string;
  tags: string[];
  sections?: { room?: string };
}

const loaded = (): Visit => ({ name: 'Ann', at: '2026-03-05T14:30:00.000Z', tags: ['x'], sections: { room: '1' } });

describe('RecordDraft', () => {
  it('shows every edit and hands out the changes as a patch', () => {
    const draft = new RecordDraft(loaded());
    const shown = computed(() => `${draft.value().name} ${draft.value().tags.join()}`);
    expect([shown(), draft.changes()]).toEqual(['Ann x', []]);
    draft.edit((visit) => {
      visit.name = 'Bob';
      visit.tags.push('y');
    });
    expect(shown()).toBe('Bob x,y');
    expect(draft.changes()).toEqual([
      { op: 'add', path: '/tags/1', value: 'y' },
      { op: 'replace', path: '/name', value: 'Bob' },
    ]);
  });

  it('sees no difference in a date read from the same text or in an absent value', () => {
    const draft = new RecordDraft(loaded());
    draft.edit((visit) => {
      visit.at = new Date(visit.at!);
      visit.note = undefined;
    });
    expect(draft.changes()).toEqual([]);
  });

  it('is not reached through records handed in or out', () => {
    const given = loaded();
    const draft = new RecordDraft(given);
    given.tags.push('outside');
    expect(() => draft.value().tags.push('outside')).toThrow(TypeError);
    const list = ['mine'];
    draft.edit((visit) => (visit.tags = list));
    list.push('outside');
    expect(() => (draft.value().sections!.room = 'outside')).toThrow(TypeError);
    expect(draft.value().tags).toEqual(['mine']);
    expect(draft.changes()).toEqual([{ op: 'replace', path: '/tags/0', value: 'mine' }]);
    const saved = loaded();
    draft.accept(saved);
    saved.tags.push('outside');
    expect([draft.value().tags, draft.changes()]).toEqual([['x'], []]);
  });

  it('counts later edits from what was saved last', () => {
    const draft = new RecordDraft(loaded());
    draft.edit((visit) => (visit.name = 'Bob'));
    draft.accept();
    expect(draft.changes()).toEqual([]);
    draft.edit((visit) => (visit.name = 'Ann'));
    expect(draft.changes()).toEqual([{ op: 'replace', path: '/name', value: 'Ann' }]);
    draft.accept({ ...loaded(), name: 'Ann B.' });
    expect([draft.value().name, draft.changes()]).toEqual(['Ann B.', []]);
  });

  it('takes over what was saved beside the form without losing edits', () => {
    const draft = new RecordDraft(loaded());
    draft.edit((visit) => (visit.name = 'Bob'));
    draft.both((visit) => (visit.note = 'called'));
    expect(draft.value()).toMatchObject({ name: 'Bob', note: 'called' });
    expect(draft.changes()).toEqual([{ op: 'replace', path: '/name', value: 'Bob' }]);
  });

  it('makes a patch between two records, of which one may be absent', () => {
    expect(patchBetween(loaded(), { ...loaded(), name: 'Bob', note: undefined })).toEqual([
      { op: 'replace', path: '/name', value: 'Bob' },
    ]);
    expect(patchBetween(undefined, { room: '2' })).toEqual([{ op: 'add', path: '/room', value: '2' }]);
  });
});
