import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, type TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { environment } from '../environment';
import { VxuiNotificationService } from '../state/frame/vxui-notification-service';
import { Backend, type Command } from './backend';
import { getErrorMessage } from './error-message';
import { deletion, seenIn } from './outcome';
import { timeLimit } from './time-limit';

describe('a command', () => {
  let http: HttpTestingController;
  let backend: Backend;
  let heard: unknown[];

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({
      providers: [provideHttpClient(withInterceptors([timeLimit])), provideHttpClientTesting()],
    });
    http = TestBed.inject(HttpTestingController);
    backend = TestBed.inject(Backend);
    heard = [];
  });

  afterEach(() => {
    environment.knowsRepeatedCalls = true;
    vi.restoreAllMocks();
    vi.useRealTimers();
  });

  const press = (command: Partial<Command<unknown>> = {}, method: 'PUT' | 'POST' | 'DELETE' = 'PUT') => {
    const outcome = seenIn(backend.read<{ isDone: boolean }>('record'), ({ isDone }) => isDone);
    backend.send(method, 'command', { outcome, ...command }).subscribe({
      next: (answer) => heard.push(answer),
      error: (error: unknown) => heard.push(getErrorMessage(error)),
    });
  };
  const sent = (name: string): TestRequest => http.expectOne(({ url }) => url.endsWith(name));
  const lose = (name: string, status = 0): void => sent(name).flush(null, { status, statusText: 'Lost' });
  const notices = () => TestBed.inject(VxuiNotificationService).column().length;
  const fail = 'An error occurred, please try again later';

  it.each([0, 502, 503, 504])('counts when it is stored although its answer got lost (%i)', (status) => {
    press();
    lose('command', status);
    sent('record').flush({ isDone: true });
    expect(heard).toEqual([{ isDone: true }]);
  });

  it('is given up when nothing has arrived after three looks, and says meanwhile that it looks', () => {
    press();
    vi.advanceTimersByTime(30_000);
    sent('record').flush({ isDone: false });
    vi.advanceTimersByTime(1000);
    expect(notices()).toBe(1);
    lose('record');
    vi.advanceTimersByTime(2000);
    expect(heard).toEqual([]);
    sent('record').flush({ isDone: false });
    expect([heard, notices()]).toEqual([[fail], 0]);

    // It was slow, and has arrived meanwhile: it is not sent again.
    press();
    sent('record').flush({ isDone: true });
    http.verify({ ignoreCancelled: true });
    expect(heard).toEqual([fail, { isDone: true }]);
  });

  it('is looked for as soon as there is a connection again', () => {
    const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    press();
    lose('command');
    lose('record');
    vi.advanceTimersByTime(10_000);
    expect([heard, notices()]).toEqual([[], 1]);
    onLine.mockReturnValue(true);
    window.dispatchEvent(new Event('online'));
    sent('record').flush({ isDone: true });
    expect([heard, notices()]).toEqual([[{ isDone: true }], 0]);
  });

  it.each([true, false])('is given up when nothing is answered any more (on line: %s)', (isOnLine) => {
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnLine);
    press();
    lose('command');
    if (!isOnLine) lose('record');
    vi.advanceTimersByTime(30_000);
    expect([heard, notices()]).toEqual([[fail], 0]);
  });

  it.each([0, 1000])('that has arrived after all takes back the error that was told %i ms before', (ms) => {
    const service = TestBed.inject(VxuiNotificationService);
    press();
    lose('command');
    vi.advanceTimersByTime(30_000);
    expect(sent('record').cancelled).toBe(true);
    service.showErrorNotification([heard[0], 'Night shift']);
    vi.advanceTimersByTime(ms);
    service.end(service.outcomes()[0]!);
    service.showErrorNotification([heard[0], 'Night shift']);
    window.dispatchEvent(new Event('online'));
    sent('record').flush({ isDone: true });
    expect(service.outcomes()).toEqual([
      expect.objectContaining({ type: 'confirmation', messages: ['It has arrived after all', 'Night shift'] }),
    ]);

    // Whoever presses again, in a dialog that shows what was before, is told of the same success.
    press();
    sent('record').flush({ isDone: true });
    expect(heard).toEqual([fail, { isDone: true }]);
  });

  it('that was settled by the next press says nothing of a later one on the same record', () => {
    const service = TestBed.inject(VxuiNotificationService);
    const step = { subject: 'steps of 1016' };
    const reads = (): TestRequest[] => http.match(({ url }) => url.endsWith('record'));
    const loseStep = (): void => {
      press(step);
      lose('command');
      vi.advanceTimersByTime(30_000);
      reads();
    };
    loseStep();
    press(step);
    sent('record').flush({ isDone: true });
    loseStep();
    window.dispatchEvent(new Event('online'));
    // Only the second step is still looked for.
    expect(reads()).toHaveLength(1);
    expect([heard, service.outcomes()]).toEqual([[fail, { isDone: true }, fail], []]);
  });

  it('that has never arrived is sent by the next press, also when its record is looked for in vain', () => {
    press();
    lose('command');
    for (const wait of [1000, 2000, 0]) {
      sent('record').flush(null, { status: 404, statusText: 'None' });
      vi.advanceTimersByTime(wait);
    }
    press();
    sent('record').flush(null, { status: 404, statusText: 'None' });
    sent('command').flush('done');
    expect(heard).toEqual([fail, 'done']);
  });

  it('that was refused is refused, without a look', () => {
    press();
    sent('command').flush({ message: 'No longer offered' }, { status: 400, statusText: 'Bad' });
    http.verify();
    expect(heard).toEqual(['No longer offered']);
  });

  it('that can be repeated is sent again, and deleting what is gone succeeds', () => {
    press({ outcome: 'repeatable' }, 'DELETE');
    lose('command');
    sent('command').flush(null, { status: 404, statusText: 'Gone' });
    expect(heard).toEqual([null]);
  });

  it('that deletes is sent again at once, but later only looked for', () => {
    const service = TestBed.inject(VxuiNotificationService);
    press(deletion('1016', backend.read('record')), 'DELETE');
    for (const wait of [0, 1000, 2000, 0]) {
      lose('command');
      vi.advanceTimersByTime(wait);
    }
    service.showErrorNotification([heard[0], 'Hana Berg']);
    vi.advanceTimersByTime(30_000);
    sent('record').flush(null, { status: 404, statusText: 'Gone' });
    expect(service.outcomes()).toEqual([
      expect.objectContaining({ type: 'confirmation', messages: ['It has arrived after all', 'Hana Berg'] }),
    ]);
    http.verify();
    expect(heard).toEqual([fail]);
  });

  it('that nothing shows is repeated with its key, or else the user is told where to look', () => {
    const order = { outcome: { lookAt: 'your orders' } };
    press(order, 'POST');
    const first = sent('command');
    first.flush(null, { status: 504, statusText: 'Lost' });
    const second = sent('command');
    const [key, again] = [first, second].map(({ request }) => request.headers.get('idempotency-key'));
    expect([Boolean(key), again]).toEqual([true, key]);
    second.flush({ id: '7' });

    environment.knowsRepeatedCalls = false;
    press(order, 'POST');
    const plain = sent('command');
    expect(plain.request.headers.keys()).not.toContain('idempotency-key');
    plain.flush(null, { status: 504, statusText: 'Lost' });
    expect(heard).toEqual([{ id: '7' }, 'It may have arrived: look at your orders before you send it again']);
  });

  describe('that creates what is typed in a form', () => {
    const form = {};
    const create = (name: string, more: Partial<Command<unknown>> = {}) =>
      press({ body: { name }, subject: name, form, ...more }, 'POST');
    const giveUp = () => {
      create('Nigth shift');
      lose('command');
      vi.advanceTimersByTime(30_000);
      expect(sent('record').cancelled).toBe(true);
      heard = [];
    };
    const told =
      'This has arrived already as you first sent it: Nigth shift. Please look at it in the list before you send it again';

    it.each([false, true])('tells after a correction that it has arrived (known before: %s)', (isKnown) => {
      giveUp();
      if (isKnown) {
        window.dispatchEvent(new Event('online'));
        sent('record').flush({ isDone: true });
      }
      create('Night shift');
      sent('record').flush({ isDone: true });
      http.verify({ ignoreCancelled: true });
      create('Late shift');
      sent('command').flush('created');
      expect(heard).toEqual([told, 'created']);
    });

    it('sends the correction if nothing has arrived, and not before that is known', () => {
      giveUp();
      create('Night shift');
      for (const wait of [1000, 2000, 0]) {
        lose('record');
        vi.advanceTimersByTime(wait);
      }
      create('Night shift');
      sent('record').flush({ isDone: false });
      sent('command').flush('created');
      expect(heard).toEqual([fail, 'created']);
    });

    it('keeps its key through corrections until the service says that it has arrived', () => {
      const outcome = { lookAt: 'your orders' };
      const keys: (string | null)[] = [];
      const answer = (status: number) => {
        const call = sent('command');
        keys.push(call.request.headers.get('idempotency-key'));
        call.flush(null, { status, statusText: 'Lost' });
      };
      create('Nigth shift', { outcome });
      for (const wait of [0, 1000, 2000, 0]) {
        answer(504);
        vi.advanceTimersByTime(wait);
      }
      create('Night shift', { outcome });
      answer(409);
      create('Night shift', { outcome });
      answer(400);
      expect(new Set(keys.slice(0, 5)).size).toBe(1);
      expect(keys[5]).not.toBe(keys[0]);
    });
  });
});
