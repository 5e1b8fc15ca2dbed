import { TestBed } from '@angular/core/testing';
import { TimerComponent } from './timer';

describe('app-timer', () => {
  const at = (time: string) => new Date(`2026-03-05T${time}Z`);
  beforeEach(() => void vi.useFakeTimers({ toFake: ['Date', 'Temporal', 'setTimeout', 'clearTimeout'] }));
  afterEach(() => void vi.useRealTimers());

  async function count(now: string, startTime: unknown, endTime: unknown) {
    vi.setSystemTime(at(now));
    const fixture = TestBed.createComponent(TimerComponent);
    const ended = vi.fn();
    fixture.componentInstance.timeElapsed.subscribe(ended);
    fixture.componentRef.setInput('startTime', startTime);
    fixture.componentRef.setInput('endTime', endTime);
    const told = (milliseconds = 0) => {
      vi.advanceTimersByTime(milliseconds);
      fixture.detectChanges();
      const ring = (fixture.nativeElement as HTMLElement).querySelector('vx-progress')!;
      return [ring.label, ring.value, ended.mock.calls.length];
    };
    return { fixture, told };
  }

  it('counts down, and reports the end once, a second after 00:00', async () => {
    const { fixture, told } = await count('10:05:00', '2026-03-05T10:00:00Z', at('10:10:00'));
    expect(told()).toEqual(['05:00', 50, 0]);
    expect(told(299_000)).toEqual(['00:01', 99, 0]);
    expect(told(1000)).toEqual(['00:00', 100, 0]);
    expect(told(1000)).toEqual(['00:00', 100, 1]);
    expect(told(60_000)).toEqual(['00:00', 100, 1]);
    expect(vi.getTimerCount()).toBe(0);

    fixture.componentRef.setInput('endTime', at('12:00:00'));
    expect(told()[0]).toBe('1 hr');
    fixture.destroy();
    expect(vi.getTimerCount()).toBe(0);
  });

  it('has ended at once when the end has passed', async () => {
    const { told } = await count('10:15:00', '2026-03-05T10:00:00Z', at('10:00:00'));
    expect(told()).toEqual(['00:00', 100, 1]);
  });
});
