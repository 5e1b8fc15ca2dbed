import {
  presentCourse,
  ServiceRequestStatus,
  STATUS_ROAD,
  statusQueryText,
} from '../../core/records/service-request-status';
import {
  type CancellationDetails,
  type ServiceRequest,
  ServiceRequestCancellationReason,
} from '../../core/records/service-requests';

/** One stage on a request's road. */
export interface TrackStage {
  name: string;
  /** In the form of queries: "ontheway". */
  status: string;
  isCompleted: boolean;
  time?: string;
  estimatedTimeArrival?: string;
  /** Who cancelled the request. */
  updatedBy?: string;
}

/** Where a request stands, told by its history: the stages that it has passed, and those still ahead. */
export function trackStages(request: ServiceRequest): TrackStage[] {
  const history = (request.statusChangeHistory ?? []).map((entry) => ({
    ...entry,
    statusName: statusQueryText(entry.statusName),
  }));
  const stages: TrackStage[] = STATUS_ROAD.map((status) => ({
    name: status === 'Assigned' ? 'Accepted' : ServiceRequestStatus[status],
    status: statusQueryText(status),
    isCompleted: false,
  }));

  presentCourse(history).forEach((entry, position) => {
    const { statusName, statusChangeTimestamp: time, updatedBy } = entry;
    if (statusName === 'rejected') {
      const accepted = stages.find((stage) => stage.status === 'assigned');
      if (accepted) Object.assign(accepted, { name: ServiceRequestStatus.Rejected, status: 'rejected' });
    }
    if (statusName === 'cancelled') {
      const name = ServiceRequestStatus.Cancelled;
      stages.splice(position + 1, Infinity, { name, status: 'cancelled', isCompleted: true, time, updatedBy });
    }
    const reached = stages.find((stage) => stage.status === statusName);
    const estimatedTimeArrival = request.facilityLocation?.estimatedTimeOfArrival;
    if (reached) Object.assign(reached, { isCompleted: true, time, estimatedTimeArrival });
  });

  const start = history.find(({ statusName }) => statusName === 'requested')?.statusChangeTimestamp;
  Object.assign(stages[0]!, { isCompleted: true, time: start ?? request.creationTime });
  return stages;
}

/** Why a request was cancelled, in one line. */
export function getCancellationReason({ reasonType, reason }: CancellationDetails): string {
  const type = reasonType === 'Others' ? undefined : ServiceRequestCancellationReason[reasonType];
  return `Reason:${[type, reason].map((text) => (text ? `${text}.` : '')).join('')}`;
}
