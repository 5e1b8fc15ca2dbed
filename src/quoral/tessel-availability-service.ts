import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { TesselBackend } from './tessel-backend';
import type { QuoralAvailabilityAnswer, QuoralAvailabilityQuery } from '../core/records/remote-bookings';

/** Tells when operators of the remote services have time. */
@Injectable({ providedIn: 'root' })
export class TesselAvailabilityService {
  private readonly backend = inject(TesselBackend);

  getAvailableSlots(query: QuoralAvailabilityQuery): Observable<QuoralAvailabilityAnswer | null> {
    return this.backend.read('x_vxqrt_csm_quoral/qk/getAvailabilities', { body: query });
  }
}
