import { ServiceRequestStatus, statusQueryText } from '../../core/records/service-request-status';
import {
  type CancellationDetails,
  type ServiceRequest,
  ServiceRequestCancellationReason,
  type StatusChangeEntry,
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

const road = [
  ['Requested', 'requested'],
  ['Accepted', 'assigned'],
  ['On the way', 'ontheway'],
  ['Arrived', 'arrived'],
  ['Started', 'started'],
  ['Completed', 'completed'],
] as const;

type History = (Omit<StatusChangeEntry, 'statusName'> & { statusName: string })[];

/**
 * The status changes that still count: those since the last rejection, or the rejection itself if it is the latest.
 * None if the request went back to "Requested" for another reason.
 */
function presentCourse(history: History): History {
  if (history.at(-1)?.statusName === 'requested' && history.at(-2)?.statusName !== 'rejected') return [];
  const course = history.filter(({ statusName }) => statusName !== 'requested');
  const rejection = course.map(({ statusName }) => statusName).lastIndexOf('rejected');
  return course.slice(rejection === course.length - 1 ? Math.max(rejection, 0) : rejection + 1);
}

/** Where a request stands, told by its history: the stages that it has passed, and those still ahead. */
export function trackStages(request: ServiceRequest): TrackStage[] {
  const history = (request.statusChangeHistory ?? []).map((entry) => ({
    ...entry,
    statusName: statusQueryText(entry.statusName),
  }));
  const status = statusQueryText(request.status);
  const stages: TrackStage[] = road.map(([name, status]) => ({ name, status, isCompleted: false }));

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

  // A request that was set back to an earlier status still has the later ones in its history: they no longer count.
  if (status === 'rejected' || status === 'assigned') {
    for (const stage of stages) {
      if (stage.status === 'ontheway' || stage.status === 'arrived') stage.isCompleted = false;
    }
  }
  const ahead = stages.findIndex((stage) => stage.status === status) + 1;
  for (const stage of stages.slice(ahead, Math.max(ahead, history.length))) {
    if (stage.name === ServiceRequestStatus.Rejected) continue;
    stage.isCompleted = false;
    delete stage.time;
    delete stage.estimatedTimeArrival;
  }
  return stages;
}

/** Why a request was cancelled, in one line. */
export function getCancellationReason({ reasonType, reason }: CancellationDetails): string {
  const type = reasonType === 'Others' ? undefined : ServiceRequestCancellationReason[reasonType];
  return `Reason:${[type, reason].map((text) => (text ? `${text}.` : '')).join('')}`;
}
