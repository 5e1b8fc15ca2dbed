import { FetchBackend, HttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { environment } from '../../environment';
import { Device } from '../../state/frame/device';
import { provideBackendCalls } from '../request-headers';
import { PhoneContainer } from './phone-container';

it.each([
  [true, ['browser assets/version/versioninfo.txt', 'phone /version/backend']],
  [false, ['browser assets/version/versioninfo.txt', 'browser /version/backend']],
])('sends calls through the phone where there is one (%s)', async (isNative, expected) => {
  const sent: string[] = [];
  const transport = (name: string) => ({
    handle: ({ url }: { url: string }) => {
      sent.push(`${name} ${url.replace(environment.apiBaseUrl, '')}`);
      return NEVER;
    },
  });
  TestBed.configureTestingModule({
    providers: [
      provideBackendCalls(),
      { provide: Device, useValue: { isNativeMobileApp: () => isNative } },
      { provide: FetchBackend, useValue: transport('browser') },
      { provide: PhoneContainer, useValue: { ready: Promise.resolve(), transport: transport('phone') } },
    ],
  });
  const client = TestBed.inject(HttpClient);
  client.get('assets/version/versioninfo.txt').subscribe();
  client.get(`${environment.apiBaseUrl}/version/backend`).subscribe();
  await vi.waitFor(() => expect(sent).toEqual(expected));
});
