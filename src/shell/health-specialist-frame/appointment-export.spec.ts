import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { CalendarExportHelper } from '../../availability/calendar-export-helper';
import { AppointmentExport } from './appointment-export';

it('copies the appointments under way and of the coming year once the user agrees', async () => {
  const exported = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: CalendarExportHelper, useValue: { exportServiceRequestList: exported } },
    ],
  });
  const calls = TestBed.inject(HttpTestingController);
  const appointments = TestBed.inject(AppointmentExport);
  const answer = vi.spyOn(window, 'confirm').mockReturnValue(false);
  await appointments.exportAppointmentToDeviceCalendarIteratively('hana.berg@example.org');
  calls.expectNone(() => true);

  answer.mockReturnValue(true);
  const done = appointments.exportAppointmentToDeviceCalendarIteratively('hana.berg@example.org');
  await expect.poll(() => answer.mock.calls.length).toBe(2);
  const call = calls.expectOne(({ url }) => url.endsWith('/healthspecialist/hana.berg@example.org'));
  const { MinDate, MaxDate, ...query } = Object.fromEntries(
    call.request.params.keys().map((key) => [key, call.request.params.get(key)]),
  );
  expect(query).toEqual({ PageLimit: '1000', Tags: '', Procedures: '', Sort: 'appointmentdate:asc' });
  expect(Math.round((Date.parse(MaxDate!) - Date.parse(MinDate!)) / 86_400_000)).toBeOneOf([366, 367]);
  const appointment = { id: '1', status: 'Assigned' };
  const others = ['Cancelled', 'Rejected', 'Requested'].map((status) => ({ id: status, status }));
  call.flush({ data: [...others, appointment] });
  await done;
  expect(exported.mock.calls).toEqual([[[appointment]]]);
  answer.mockRestore();
});
