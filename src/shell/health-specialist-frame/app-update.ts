import { DOCUMENT, inject, Injectable, signal } from '@angular/core';
import { catchError, EMPTY, filter, switchMap } from 'rxjs';
import type { BackendVersion } from '../../core/records/users';
import { Device } from '../../core/state/frame/device';
import { UtilsService } from '../../core/clients/utils-service';

/** Finds out whether the phone app still fits the backend. A browser loads its newest release by itself. */
@Injectable()
export class AppUpdate {
  private readonly window = inject(DOCUMENT).defaultView!;
  private readonly utils = inject(UtilsService);
  private readonly device = inject(Device);
  private appInformation: BackendVersion | undefined;

  readonly isLatestVersion = signal(true);

  /** If a version cannot be read, the app stays usable. */
  checkForNewAppUpdate(): void {
    if (!this.device.isNativeMobileApp()) return;
    this.utils
      .getApplicationVersionInformation()
      .pipe(
        filter((version) => Boolean(version?.MajorVersion)),
        switchMap(({ MajorVersion }) =>
          this.utils
            .getBackendApplicationVersionInformation()
            .pipe(filter((backend) => Boolean(backend?.backendVersion) && backend.backendVersion !== MajorVersion)),
        ),
        catchError((error: unknown) => {
          console.error(error);
          return EMPTY;
        }),
      )
      .subscribe((information) => {
        this.appInformation = information;
        this.isLatestVersion.set(false);
      });
  }

  updateAppToLatestVersion(): void {
    const isIos = this.device.isNativeMobileAppOn('ios');
    const store = isIos ? this.appInformation?.appStoreLink : this.appInformation?.playStoreLink;
    if (store) this.window.open(store, '_blank');
  }
}
