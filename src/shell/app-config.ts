import { type ApplicationConfig, ErrorHandler, inject, provideBrowserGlobalErrorListeners } from '@angular/core';
import { provideRouter, TitleStrategy, withNavigationErrorHandler, withRouterConfig } from '@angular/router';
import { provideServiceWorker } from '@angular/service-worker';
import { environment } from '../core/environment';
import { provideSession } from '../core/session/provide-session';
import { MissingPart } from './frame/missing-part';
import { PageTitle } from './frame/page-title';
import { isPublicPage } from '../core/state/frame/public-page';
import { rootRoutes } from './routes';
import { TelemetryErrorHandler } from './telemetry-error-handler';

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideRouter(
      rootRoutes,
      withRouterConfig({
        onSameUrlNavigation: 'reload',
        // When a cancelled Back keeps the user on the page, restore the place in the browser's history, so that the
        // next Back asks again.
        canceledNavigationResolution: 'computed',
      }),
      withNavigationErrorHandler((error) => inject(MissingPart).handle(error)),
    ),
    { provide: TitleStrategy, useExisting: PageTitle },
    provideSession(),
    { provide: ErrorHandler, useClass: TelemetryErrorHandler },
    provideServiceWorker('ngsw-worker.js', {
      enabled: environment.production && !isPublicPage(),
      registrationStrategy: 'registerWithDelay:4000',
    }),
  ],
};
