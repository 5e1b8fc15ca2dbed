import { type ApplicationConfig, ErrorHandler, provideBrowserGlobalErrorListeners } from '@angular/core';
import { provideRouter } from '@angular/router';
import { provideSession } from '../core/session/provide-session';
import { routes } from './routes';
import { TelemetryErrorHandler } from './telemetry-error-handler';

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    provideRouter(routes),
    provideSession(),
    { provide: ErrorHandler, useClass: TelemetryErrorHandler },
  ],
};
