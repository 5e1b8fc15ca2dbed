import { DOCUMENT, inject, Injectable, signal } from '@angular/core';
import { catchError, EMPTY, filter, switchMap } from 'rxjs';
import type { BackendVersion } from '../../core/records/users';
import { isNativeMobileApp, isNativeMobileAppOn } from '../../core/state/frame/device';
import { UtilsService } from '../../core/clients/utils-service';

/**
 * While a release reaches the phones over days, some are ahead of the backend's version: these go on. Versions that are
 * not dotted numbers have no order, and have to be the same.
 */
function isOutdated(version: string, wanted: string): boolean {
  if (![version, wanted].every((text) => /^\d+(\.\d+)*$/.test(text))) return version !== wanted;
  const [own, other] = [version, wanted].map((text) => text.split('.').map(Number)) as [number[], number[]];
  const place = other.findIndex((part, index) => part !== (own[index] ?? 0));
  return place >= 0 && (own[place] ?? 0) < other[place]!;
}

/** Finds out whether the phone app still fits the backend. A browser loads its newest release by itself. */
@Injectable()
export class AppUpdate {
  private readonly window = inject(DOCUMENT).defaultView!;
  private readonly utils = inject(UtilsService);
  private appInformation: BackendVersion | undefined;

  readonly isLatestVersion = signal(true);

  /** If a version cannot be read, the app stays usable. */
  checkForNewAppUpdate(): void {
    if (!isNativeMobileApp()) return;
    this.utils
      .getApplicationVersionInformation()
      .pipe(
        filter((version) => Boolean(version?.MajorVersion)),
        switchMap(({ MajorVersion }) =>
          this.utils
            .getBackendApplicationVersionInformation()
            .pipe(
              filter((backend) => Boolean(backend?.backendVersion) && isOutdated(MajorVersion, backend.backendVersion)),
            ),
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
    const isIos = isNativeMobileAppOn('ios');
    const store = isIos ? this.appInformation?.appStoreLink : this.appInformation?.playStoreLink;
    if (store) this.window.open(store, '_blank');
  }
}
