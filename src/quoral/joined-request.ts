import { type FleetEquipment, RemoteConstants, type TesselRequestRecord } from '../core/records/remote-bookings';
import { readDate, write } from '../core/time/texts';

/** A booking together with what the fleet knows of its equipment. */
export interface JoinedRequest extends TesselRequestRecord {
  product_name: string;
  customer_name: string;
  functional_location: string;
}

/** Adds the equipment to the bookings. Equipment that has left the fleet is missing. */
export function mapEquipmentAndRequests(
  requests: readonly TesselRequestRecord[],
  equipmentList: readonly FleetEquipment[],
): JoinedRequest[] {
  return requests.map((request) => {
    const equipment = equipmentList.find(({ serialNumber }) => serialNumber === request.equipment_serial_number);
    return {
      ...request,
      product_name: equipment?.name ?? '',
      customer_name: equipment?.customerName ?? '',
      functional_location: equipment?.functionalLocation ?? '',
    };
  });
}

const serviceNames = new Map<string, string>(
  Object.entries(RemoteConstants.ServiceTypes).map(([name, { service }]) => [service, name]),
);

/** The name by which the service was chosen; one that cannot be chosen here keeps its code. */
export function serviceOf({ service }: TesselRequestRecord): string {
  return serviceNames.get(service) ?? service;
}

/** The day of the booking as stored, not converted to this device's zone: "May 3, 2024". */
export function dateOf({ sys_created_on }: TesselRequestRecord): string {
  const date = readDate(sys_created_on?.slice(0, 10));
  return date ? write(date, 'MMM d, yyyy') : '';
}
