import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { Backend } from '../core/clients/backend';
import type { FleetEquipment, FleetSystemRecord } from '../core/records/remote-bookings';
import { environment } from '../core/environment';

const family = environment.tesselFuncURL.replace(/^\/+/, '');

function mappingDffResponseInTesselFormat(system: FleetSystemRecord): FleetEquipment {
  return {
    materialNumber: system.ivk_number ?? '',
    serialNumber: system.serial_number ?? '',
    name: system.equipment_name ?? '',
    customerName: system.customer_name ?? '',
    country: system.valdren_equipment_address?.country ?? '',
    functionalLocation: system.functional_location ?? '',
    customerNumber: system.business_unit_number ?? '',
  };
}

/** The client of the fleet function. */
@Injectable({ providedIn: 'root' })
export class DffFuncService {
  private readonly backend = inject(Backend);

  /** The equipment of the signed-in requester. */
  getEquipmentData(): Observable<FleetEquipment[]> {
    return this.backend
      .read<{ systems?: FleetSystemRecord[] | null }>(`${family}/getEquipments`)
      .pipe(map((answer) => (answer?.systems ?? []).map(mappingDffResponseInTesselFormat)));
  }
}
