import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { StoredState } from '../core/stored/stored-state';
import { ReminderLackComponent } from './reminder-lack';

describe('ReminderLackComponent', () => {
  const settings = (email: boolean) => ({
    data: [{ settings: [{ title: 'Appointment reminder', notificationType: { email } }] }],
  });

  /** What stands there for these answers, by a part of the address; a number is the status of a failure. */
  async function shown(lack: 'times' | 'emails', answers: Record<string, object | number>, isPage = false) {
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideRouter([]),
        {
          provide: StoredState,
          useValue: { user: () => ({ id: 'hugo.marsh@example.org', role: 'HealthSpecialist' }) },
        },
      ],
    });
    const fixture = TestBed.createComponent(ReminderLackComponent);
    fixture.componentRef.setInput('lack', lack);
    fixture.componentRef.setInput('isPage', isPage);
    const followed = vi.fn();
    fixture.componentInstance.followed.subscribe(followed);
    for (const [address, answer] of Object.entries(answers)) {
      await fixture.whenStable();
      const call = TestBed.inject(HttpTestingController).expectOne(({ url }) => url.includes(address));
      if (typeof answer === 'number') call.flush(null, { status: answer, statusText: 'x' });
      else call.flush(answer);
      await new Promise((resolve) => setTimeout(resolve));
    }
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    element.querySelector('button')?.click();
    return { text: element.textContent!.trim(), isLed: followed.mock.calls.length > 0 || element.querySelector('a') };
  }

  it('tells when e-mails are on but no times are set', async () => {
    for (const answer of [404, { data: { reminders: [] } }]) {
      const { text, isLed } = await shown('times', { reminderDetail: answer });
      expect(text).toContain('No times are set');
      expect(isLed).toBe(true);
    }
    for (const answer of [500, { data: { reminders: [{ hours: 1, minutes: 0 }] } }]) {
      expect((await shown('times', { reminderDetail: answer })).text).toBe('');
    }
  });

  it('tells when times are set but the e-mails are off, by what is stored or else by the default', async () => {
    const off = await shown('emails', { notificationsettings: settings(false), assets: settings(true) }, true);
    expect(off.text).toContain('E-mails for reminders are off');
    expect(off.isLed).toMatchObject({ pathname: '/notification-settings' });
    const byDefault = await shown('emails', { notificationsettings: { data: [] }, assets: settings(true) });
    expect(byDefault.text).toBe('');
  });
});
