import { SharedSignals } from './shared-signals';

it('tells listeners every value, repeated ones too', () => {
  const signals = new SharedSignals();
  const heard: boolean[] = [];
  signals.serviceRequestNotificationCloseFlag$.subscribe((value) => heard.push(value));
  signals.serviceRequestNotificationCloseFlag$.next(true);
  signals.serviceRequestNotificationCloseFlag$.next(true);
  expect(heard).toEqual([false, true, true]);
});
