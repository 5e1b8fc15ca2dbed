import { StateStore } from './state-store';

describe('StateStore', () => {
  it('tells each distinct value once and the last one to whoever comes later', () => {
    const store = new StateStore<number>();
    const early: number[] = [];
    const late: number[] = [];
    store.state$.subscribe((value) => early.push(value));
    expect(early).toEqual([]);
    [1, 1, 0, 0].forEach((value) => store.updateState(value));
    store.state$.subscribe((value) => late.push(value));
    store.updateState(1);
    expect([early, late, store.state]).toEqual([[1, 0, 1], [0, 1], 1]);
  });

  it('keeps an initial value, a false one too', () => {
    const seen: boolean[] = [];
    new StateStore(false).state$.subscribe((value) => seen.push(value));
    expect(seen).toEqual([false]);
  });
});
