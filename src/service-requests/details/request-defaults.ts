import { BroadcastType, type ServiceRequestDurationType } from '../../core/records/order-forms';
import type { ServiceRequest } from '../../core/records/service-requests';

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
