import { BehaviorSubject, Subject, of, throwError } from 'rxjs';
import { poll } from './poll';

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

  it('tells of a failure and reads again at the next tick', () => {
    const read = vi
      .fn()
      .mockReturnValueOnce(throwError(() => 'refused'))
      .mockReturnValue(of('answer'));
    const seen: unknown[] = [];
    const listening = poll<string>(read, { period: 10, onFailure: (error) => seen.push(error) }).subscribe((answer) =>
      seen.push(answer),
    );
    expect(seen).toEqual(['refused']);
    vi.advanceTimersByTime(10);
    expect(seen).toEqual(['refused', 'answer']);
    listening.unsubscribe();
  });
});
