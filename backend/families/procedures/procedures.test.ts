import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Procedure, ProcedureDeleteConflict } from '../../../src/core/records/procedures.ts';
import { testBackend } from '../../testing.ts';

const family = '/proceduremanagement/api/Procedure';

interface Answered<T> {
  data: T;
  errorMessage: string;
}

function start() {
  const { callAs } = testBackend();
  async function ask<T>(method: string, path: string, body?: unknown, who = 'Ada Quinn') {
    const reply = await callAs(who, method, `${family}${path}`, body);
    return { status: reply.status, ...(reply.body as Answered<T>) };
  }
  const all = async () => new Map((await ask<Procedure[]>('GET', '')).data.map((each) => [each.name, each]));
  return { ask, all };
}

test('a new procedure joins the tree, and only its details can change later', async () => {
  const { ask, all } = start();
  const knee = (await all()).get('MRI Knee')!;
  const sent = {
    id: '',
    name: 'MRI Knee #3: both',
    duration: '00:01:30',
    preSteps: 'Fast',
    postSteps: '',
    description: '',
  };
  const parentProcedure = { procedureId: knee.id, procedureName: 'whatever' };
  const { data: made } = await ask<Procedure>('POST', '', { ...sent, parentProcedure });
  assert.deepEqual(
    made.allParentProcedures.map((parent) => parent.procedureName),
    ['Imaging', 'MRI', 'MRI Joint', 'MRI Knee'],
  );
  assert.deepEqual((await all()).get('MRI Knee')!.childProcedures?.toSorted(), [
    'MRI Knee #1: left',
    'MRI Knee #2: right',
    'MRI Knee #3: both',
  ]);

  const { data: changed } = await ask<Procedure>('PUT', `/${made.id}`, {
    ...made,
    name: 'Other',
    duration: '03:00:00',
  });
  assert.deepEqual({ ...changed, duration: made.duration }, made);

  const refused: [string, object][] = [
    ['a sixth level', { ...sent, parentProcedure: { procedureId: made.id } }],
    ['the same name beside it', { ...sent, parentProcedure }],
    ['an unknown parent', { ...sent, parentProcedure: { procedureId: 'x' } }],
    ['a forbidden character', { ...sent, name: 'Knee/left' }],
    ['more than three days', { ...sent, name: 'Long', duration: '03:00:01' }],
  ];
  for (const [what, body] of refused) assert.equal((await ask('POST', '', body)).status, 400, what);
  assert.equal((await ask('POST', '', { ...sent, name: 'Mine' }, 'Rita Song')).status, 403);
});

test('a linked procedure is deleted only by force, together with its links and what lies below it', async () => {
  const { ask, all } = start();
  const ct = (await all()).get('CT')!;
  for (const preCheck of [true, false]) {
    const { status, errorMessage } = await ask('DELETE', `/${ct.id}?forceDelete=false&preCheck=${preCheck}`);
    assert.equal(status, 400);
    const conflict = JSON.parse(errorMessage) as ProcedureDeleteConflict;
    assert.deepEqual(conflict.LinkedHealthSpecialist, [
      { Procedure: 'CT Head', LinkedHealthSpecialist: ['Jonas Frey'] },
    ]);
  }
  assert.equal((await ask('DELETE', `/${ct.id}?forceDelete=true&preCheck=false`)).status, 200);
  const left = await all();
  assert.equal(left.has('CT Head'), false);
  assert.equal(left.get('Imaging')!.childProcedures!.includes('CT'), false);

  const archive = left.get('Archive')!;
  assert.equal((await ask('DELETE', `/${archive.id}?forceDelete=false&preCheck=true`)).status, 200);
  assert.equal((await all()).has('Archive scan'), true, 'the check deletes nothing');
  assert.equal((await ask('DELETE', `/${archive.id}?forceDelete=false&preCheck=false`)).status, 200);
  assert.equal((await all()).has('Archive scan'), false);
});

test('procedures are found by name, by id with their children, and as a list in the order asked for', async () => {
  const { ask, all } = start();
  const { data: found } = await ask<Procedure[]>(
    'GET',
    `/search/${encodeURIComponent('knee #1')}`,
    undefined,
    'Rita Song',
  );
  assert.deepEqual(
    found.map((each) => each.name),
    ['MRI Knee #1: left'],
  );
  assert.deepEqual((await ask('GET', '/search/%2F')).data, []);
  const { data: roots } = await ask<Procedure[]>('GET', '/parents');
  assert.equal(roots.length, 5);
  const imaging = roots.find((root) => root.name === 'Imaging')!;
  const { data: single } = await ask<Procedure>('GET', `/${imaging.id}?includeAll=true`);
  assert.deepEqual(single.finerProcedure?.map((each) => each.name).toSorted(), ['CT', 'MRI', 'Ultrasound', 'X-Ray']);
  const names = ['Swab', 'CT Head'];
  const tree = await all();
  const { data: list } = await ask<Procedure[]>('POST', '/rita.song@example.org/list', [
    ...names.map((name) => tree.get(name)!.id),
    'gone',
  ]);
  assert.deepEqual(
    list.map((each) => each.name),
    names,
  );
});
