import { AppConstants } from '../../core/records/app-constants';

const shortest = 10;
const longest = 500;
export const reasonHint = `${shortest}-${longest} characters`;

/** What is wrong with the reason for a cancellation, as the user reads it. An empty one is fine where none is asked for. */
export function reasonFault(text: string, isRequired: boolean): string | null {
  const { length } = text;
  if (isRequired && !text.trim()) return 'Reason is required';
  if (!length) return null;
  if (!AppConstants.CancelServiceRequestRegex.test(text)) return 'Reason can only contain alphanumeric characters';
  if (length < shortest) {
    return `At least ${shortest} characters must be present. Please enter ${shortest - length} more character(s)`;
  }
  if (length > longest) {
    return `Maximum ${longest} characters are allowed. Please remove ${length - longest} character(s)`;
  }
  return null;
}
