import { BehaviorSubject, type Observable, Subject, of, throwError } from 'rxjs';
import { poll, untilRead } from './poll';

describe('poll', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('reads at once and then every 30 seconds until nobody listens', () => {
    const read = vi.fn(() => of('answer'));
    const answers: string[] = [];
    const listening = poll(read).subscribe((answer) => answers.push(answer));
    expect(answers).toEqual(['answer']);
    vi.advanceTimersByTime(29_999);
    expect(read).toHaveBeenCalledTimes(1);
    vi.advanceTimersByTime(1);
    expect(answers).toEqual(['answer', 'answer']);
    listening.unsubscribe();
    vi.advanceTimersByTime(90_000);
    expect(read).toHaveBeenCalledTimes(2);
  });

  it('drops an answer that comes after the next tick', () => {
    const reads: Subject<string>[] = [];
    const answers: string[] = [];
    poll(() => (reads[reads.length] = new Subject<string>()), { period: 10 }).subscribe((answer) =>
      answers.push(answer),
    );
    vi.advanceTimersByTime(10);
    reads[0]!.next('late');
    reads[1]!.next('new');
    expect(answers).toEqual(['new']);
  });

  it('skips ticks and drops the open read during a pause, and goes on with the next tick', () => {
    const paused = new BehaviorSubject(true);
    const reads: Subject<string>[] = [];
    const answers: string[] = [];
    poll(() => (reads[reads.length] = new Subject<string>()), { period: 10, paused }).subscribe((a) => answers.push(a));
    vi.advanceTimersByTime(15);
    expect(reads).toHaveLength(0);

    paused.next(false);
    expect(reads).toHaveLength(0);
    vi.advanceTimersByTime(5);
    expect(reads).toHaveLength(1);

    paused.next(true);
    paused.next(false);
    reads[0]!.next('asked before the pause');
    expect(answers).toEqual([]);
    vi.advanceTimersByTime(10);
    reads[1]!.next('new');
    expect(answers).toEqual(['new']);
  });

  it('reads again at the next tick after a failure', () => {
    const log = vi.spyOn(console, 'error').mockReturnValue();
    const read = vi
      .fn()
      .mockReturnValueOnce(throwError(() => 'refused'))
      .mockReturnValue(of('answer'));
    const seen: unknown[] = [];
    const listening = poll<string>(read, { period: 10 }).subscribe((answer) => seen.push(answer));
    expect([seen, log.mock.calls]).toEqual([[], [['refused']]]);
    vi.advanceTimersByTime(10);
    expect(seen).toEqual(['answer']);
    listening.unsubscribe();
    log.mockRestore();
  });
});

it('reads until it succeeds, also as soon as the line is back, and tells of each failure before', () => {
  vi.useFakeTimers();
  const log = vi.spyOn(console, 'error').mockReturnValue();
  const down = throwError(() => 'down');
  const read = vi
    .fn(() => of(['answer']) as Observable<string[]>)
    .mockReturnValueOnce(down)
    .mockReturnValueOnce(down);
  const seen: unknown[] = [];
  untilRead(read).subscribe({ next: (answer) => seen.push(answer), complete: () => seen.push('done') });
  vi.advanceTimersByTime(30_000);
  expect(seen).toEqual([null, null]);
  window.dispatchEvent(new Event('online'));
  expect(seen).toEqual([null, null, ['answer'], 'done']);
  vi.useRealTimers();
  log.mockRestore();
});
