import { HttpErrorResponse, type HttpInterceptorFn, HttpStatusCode } from '@angular/common/http';
import { throwError, timeout } from 'rxjs';

const second = 1000;

/**
 * Ends calls that are never answered, as a gateway would: without this, pages would wait for ever. Files take longer,
 * because the backend writes them first.
 */
export const timeLimit: HttpInterceptorFn = (request, next) => {
  const isFile = request.responseType === 'arraybuffer' || request.responseType === 'blob';
  const late = { status: HttpStatusCode.GatewayTimeout, statusText: 'No answer in time', url: request.url };
  return next(request).pipe(
    timeout({ each: (isFile ? 300 : 30) * second, with: () => throwError(() => new HttpErrorResponse(late)) }),
  );
};
