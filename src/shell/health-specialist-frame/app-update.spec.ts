import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { UtilsService } from '../../core/clients/utils-service';
import { AppUpdate } from './app-update';

it.each([
  ['1.2.0', '1.2.0', true],
  ['1.2.0', '1.3.0', false],
  ['1.3.0', '1.2.0', true],
  ['1.9', '1.10', false],
  ['1.10', '1.9', true],
  ['2.0', '1.9.9', true],
  ['1.2', '1.2.0', true],
  ['1.2', '1.2.1', false],
  ['1.2.1', '1.2', true],
  ['Spring', 'Spring', true],
  ['Spring', 'spring', false],
  ['2.0-beta', '1.0', false],
])('app %s, backend %s: the app may go on: %s', (MajorVersion, backendVersion, goesOn) => {
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true });
  TestBed.configureTestingModule({
    providers: [
      AppUpdate,
      {
        provide: UtilsService,
        useValue: {
          getApplicationVersionInformation: () => of({ MajorVersion }),
          getBackendApplicationVersionInformation: () => of({ backendVersion }),
        },
      },
    ],
  });
  const update = TestBed.inject(AppUpdate);
  update.checkForNewAppUpdate();
  expect(update.isLatestVersion()).toBe(goesOn);
  vi.unstubAllGlobals();
});
