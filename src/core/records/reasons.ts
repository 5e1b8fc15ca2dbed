import { AppConstants, keepsPattern, withRefused } from './app-constants.ts';

/** Why a specialist hands a request back. The member name is stored, the value is shown, the place from 0 on is sent. */
export const RejectionReason = {
  HeavyTraffic: 'Heavy Traffic',
  VehicleBreakdown: 'Vehicle Breakdown',
  OccupiedWithOtherServiceRequest: 'Occupied with other Service Request',
  Others: 'Others',
} as const;

/** The rules for a typed reason. They allow different characters, and their texts spell "at least" differently. */
const kinds = {
  cancellation: { pattern: AppConstants.CancelServiceRequestRegex, atLeast: 'At least' },
  preorder: { pattern: AppConstants.CancelServiceRequestRegex, atLeast: 'Atleast' },
  rejection: { pattern: AppConstants.RejectServiceRequestRegex, atLeast: 'Atleast' },
} as const;

const [shortest, longest] = [10, 500];
export const reasonHint = `${shortest}-${longest} characters`;
export const rejectionHint = `${shortest}-${longest} characters: only letters, digits and spaces`;
export const missingReason = 'Reason is required';

/** What is wrong with a reason, as the user reads it. An empty one is fine where none is asked for. */
export function reasonFault(
  text: string,
  isRequired: boolean,
  kind: keyof typeof kinds = 'cancellation',
): string | null {
  const { pattern, atLeast } = kinds[kind];
  const { length } = text;
  if (isRequired && !text.trim()) return missingReason;
  if (!length) return null;
  if (!keepsPattern(text, pattern)) {
    return withRefused('Reason can only contain alphanumeric characters', text, pattern);
  }
  if (length < shortest) {
    return `${atLeast} ${shortest} characters must be present. Please enter ${shortest - length} more character(s)`;
  }
  if (length > longest) {
    return `Maximum ${longest} characters are allowed. Please remove ${length - longest} character(s)`;
  }
  return null;
}
