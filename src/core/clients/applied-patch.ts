import type { JsonPatch } from '../records/answers';
import { isSame } from '../records/same';

type Members = Record<string, unknown> | undefined;

/**
 * Whether a stored record is as a JSON patch wants it. What was added to a list may stand anywhere in it, because others
 * add to it, too.
 */
export function isApplied(patch: JsonPatch, record: object): boolean {
  return patch.every((step) => {
    const names = step.path.split('/').slice(1);
    const last = names.pop() ?? '';
    const parent = names.reduce<unknown>((part, name) => (part as Members)?.[name], record);
    const now = (parent as Members)?.[last];
    if (step.op === 'remove') return isSame(now, undefined);
    if (!('value' in step)) return false;
    const isIn = step.op === 'add' && Array.isArray(parent) && parent.some((entry) => isSame(entry, step.value));
    return isIn || isSame(now, step.value);
  });
}
