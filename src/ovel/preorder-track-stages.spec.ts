import { cancellationText, trackStages } from './preorder-track-stages';

/** The stages by name; those not reached in brackets, the others with the place of the entry that reached them last. */
function drawn(names: string): string {
  const history = names.split(' ').map((statusName, i) => ({ statusName, statusChangeTimestamp: String(i) }));
  return trackStages(history)
    .map(({ name, isCompleted, time }) => (isCompleted ? name + time : `(${name})`))
    .join(' ');
}

describe('trackStages', () => {
  it.each([
    ['created', 'Created0 (Submitted) (Confirmed) (Closed)'],
    ['created submitted confirmed closed', 'Created0 Submitted1 Confirmed2 Closed3'],
    ['created canceled', 'Created0 Canceled1'],
    ['created submitted canceled', 'Created0 Submitted1 Canceled2'],
    ['created submitted confirmed canceled', 'Created0 Submitted1 Confirmed2 Canceled3'],
    ['created confirmed canceled', 'Created0 (Submitted) Confirmed1 Canceled2'],
    ['created submitted canceled Created submitted', 'Created3 Submitted4 (Confirmed) (Closed)'],
    ['created submitted confirmed submitted confirmed canceled', 'Created0 Submitted3 Confirmed4 (Closed) Canceled5'],
    ['submitted', '(Created) Submitted0 (Confirmed) (Closed)'],
  ])('draws "%s" as %s', (history, stages) => {
    expect(drawn(history)).toBe(stages);
  });
});

describe('cancellationText', () => {
  it.each([
    [{ reasonType: 0, reason: 'Called three times' }, 'Patient is not interested. Called three times.'],
    [{ reasonType: '3', reason: 'Moved away' }, 'Moved away.'],
    [{ reasonType: 1 }, 'Invalid or missing contact information. '],
    [{ reasonType: 'Others', reason: 'Moved away' }, 'Moved away.'],
  ])('reads %o as "%s"', (details, text) => {
    expect(cancellationText(details)).toBe(text);
  });
});
