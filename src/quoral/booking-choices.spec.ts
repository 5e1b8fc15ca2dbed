import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { BookingChoices } from './booking-choices';

it('books on call for the same time again after a lost answer, but for none that has passed', () => {
  vi.useFakeTimers({ now: new Date('2026-03-05T09:00Z') });
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const choices = TestBed.runInInjectionContext(() => new BookingChoices());
  choices.chooseService('On-Call Remote Scanning');
  const start = () => choices.slotsToBook()[0]!.scheduled_start;
  expect(start()).toBe('2026-03-05T09:30:00.000Z');
  choices.takeAnswer({ status: 0 });
  for (const [time, expected] of [
    ['09:20', '09:30'],
    ['11:00', '11:30'],
  ]) {
    vi.setSystemTime(new Date(`2026-03-05T${time}Z`));
    expect(start()).toBe(`2026-03-05T${expected}:00.000Z`);
  }
  vi.useRealTimers();
});
