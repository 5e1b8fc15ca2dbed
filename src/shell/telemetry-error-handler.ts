import { ErrorHandler, inject, Injectable } from '@angular/core';
import { AppInsightsService } from '../core/clients/app-insights-service';

/** Receives every error that nobody else catches; the screen stays as it is. */
@Injectable()
export class TelemetryErrorHandler extends ErrorHandler {
  private readonly telemetry = inject(AppInsightsService);

  override handleError(error: unknown): void {
    super.handleError(error);
    this.telemetry.logException(error);
  }
}
