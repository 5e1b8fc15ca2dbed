import { AppConstants } from '../records/app-constants';

export const reasonLimits = { shortest: 10, longest: 500 } as const;
const { shortest, longest } = reasonLimits;
export const reasonHint = `${shortest}-${longest} characters`;

/**
 * What is wrong with the reason for a cancellation, as the user reads it. An empty one is fine where none is asked for.
 * The screens of pre-orders spell `atLeast` in one word.
 */
export function reasonFault(text: string, isRequired: boolean, atLeast = 'At least'): string | null {
  const { length } = text;
  if (isRequired && !text.trim()) return 'Reason is required';
  if (!length) return null;
  if (!AppConstants.CancelServiceRequestRegex.test(text)) return 'Reason can only contain alphanumeric characters';
  if (length < shortest) {
    return `${atLeast} ${shortest} characters must be present. Please enter ${shortest - length} more character(s)`;
  }
  if (length > longest) {
    return `Maximum ${longest} characters are allowed. Please remove ${length - longest} character(s)`;
  }
  return null;
}
