import { AppConstants } from '../core/records/app-constants';

/** Why a request is handed back; the number that is sent is the place in this list. */
export const RejectReasonType = [
  'Heavy Traffic',
  'Vehicle Breakdown',
  'Occupied with other Service Request',
  'Others',
] as const;

const shortest = 10;
const longest = 500;

/** What is wrong with the reason; only "Others" needs one. */
export function reasonFault(type: number | null, text: string): string | null {
  if (type === RejectReasonType.indexOf('Others') && !text.trim()) return 'Reason is required';
  if (!text) return null;
  if (!AppConstants.RejectServiceRequestRegex.test(text)) return 'Reason can only contain alphanumeric characters';
  if (text.length < shortest) {
    const missing = shortest - text.length;
    return `Atleast ${shortest} characters must be present. Please enter ${missing} more character(s)`;
  }
  if (text.length > longest) {
    return `Maximum ${longest} characters are allowed. Please remove ${text.length - longest} character(s)`;
  }
  return null;
}
