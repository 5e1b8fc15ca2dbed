import { ErrorHandler, inject, Injectable } from '@angular/core';
import { AppInsightsService } from '../core/clients/app-insights-service';

/** Reports every error that is not caught elsewhere. The user sees nothing of it. */
@Injectable()
export class TelemetryErrorHandler extends ErrorHandler {
  private readonly telemetry = inject(AppInsightsService);

  override handleError(error: unknown): void {
    super.handleError(error);
    this.telemetry.logException(error);
  }
}
