import { BroadcastType, type ServiceRequestDurationType } from '../../core/records/order-forms';
import { withFormData } from '../../core/records/form-data';
import type { ServiceRequest, ServiceRequestOrderView } from '../../core/records/service-requests';
import { timeOfRecord } from '../../core/time/appointment-times';
import { readInstant } from '../../core/time/texts';

const procedureBased: ServiceRequestDurationType = { procedureBasedRequest: true, shiftBasedRequest: false };

/** Requests from before these settings existed count as procedure-based and as assigned by hand. */
export function setDefaultDurationTypeIfNotAvailable(request: ServiceRequest): ServiceRequest {
  const config = request.orderFormConfig ?? {
    assignAutomatically: false,
    proximity: 0,
    publishType: BroadcastType.None,
  };
  return {
    ...request,
    serviceRequestDurationType: request.serviceRequestDurationType ?? procedureBased,
    orderFormConfig: {
      ...config,
      serviceRequestDurationType: request.orderFormConfig?.serviceRequestDurationType ?? procedureBased,
    },
  };
}

/** A request as pages work with it: its texts are read, and settings that it lacks are filled in. */
export function readRequest(record: ServiceRequest): ServiceRequest {
  return setDefaultDurationTypeIfNotAvailable(withFormData(record));
}

/** The answer of a single read as lists answer the same request. */
export function readOrderView(view: ServiceRequestOrderView): ServiceRequest {
  const { services: _s, address: _a, appointmentDate: _d, contactNo: _c, note: _n, ...record } = view;
  const [start, end] = [readInstant(record.startDate), readInstant(record.endDate)];
  // It tells both times as moments, the end also where none is stored.
  delete record.startTime;
  delete record.endTime;
  if (start) record.startTime = timeOfRecord(start);
  if (end) record.endTime = timeOfRecord(end);
  return readRequest(record);
}
