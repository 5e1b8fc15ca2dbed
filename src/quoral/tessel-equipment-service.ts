import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { TesselBackend } from './tessel-backend';
import type { AssetsCoveredAnswer, AssetsCoveredServiceType, FleetEquipment } from '../core/records/remote-bookings';

/** Tells which equipment a remote service covers. */
@Injectable({ providedIn: 'root' })
export class TesselEquipmentService {
  private readonly backend = inject(TesselBackend);

  getAssetsCovered(
    assets: readonly FleetEquipment[],
    type: AssetsCoveredServiceType,
  ): Observable<AssetsCoveredAnswer | null> {
    return this.backend.read('x_vxqrt_csm_quoral/qk/getAssetsCovered', { body: { assets, type } });
  }
}
