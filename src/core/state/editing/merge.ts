import type { NoticeItem } from '../frame/vxui-notification-service';

/** What the merge knows of a record: members count wherever they stand in it. */
export interface MergeRules {
  /** Members with one value that cannot be put together from two: an address, a list whose order has a meaning. */
  readonly whole?: readonly string[];
  /** Members of one object that belong together, such as date, time and zone. */
  readonly together?: readonly (readonly string[])[];
  /** Members of which the user is told whatever they were changed to, even without having changed them or to the same. */
  readonly told?: readonly string[];
}

/** What both have changed, to different values. */
export interface Conflict {
  /** "/credentials/Nurse/expiryDate": entries of lists by their names. */
  readonly path: string;
  /** As it is stored; nothing where it was removed. */
  readonly now: unknown;
}

export interface Merged<T> {
  /** Of what both have changed it holds the user's own. */
  readonly record: T;
  readonly conflicts: readonly Conflict[];
}

type Members = Record<string, unknown>;

const always: Required<Omit<MergeRules, 'told'>> = {
  whole: ['address', 'location', 'preferredLocation', 'facilityLocation', 'timeRanges', 'allParentProcedures'],
  together: [['countryCode', 'contactNumber', 'phoneNumber']],
};

/** What names an entry of a list, the first that it has. */
const names = [
  'id',
  'procedureId',
  'credentialId',
  'emaildId',
  'role',
  'title',
  'date',
  'statusChangeTimestamp',
  'name',
];

function isMembers(value: unknown): value is Members {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/** Whether two records say the same. The order of members does not count, and no value is as good as an absent one. */
export function isSame(one: unknown, other: unknown): boolean {
  if (one === other || (one ?? null) === (other ?? null)) return true;
  if (Array.isArray(one) && Array.isArray(other)) {
    return one.length === other.length && one.every((entry, index) => isSame(entry, other[index]));
  }
  if (!isMembers(one) || !isMembers(other)) return false;
  return (
    Object.keys(one).every((key) => isSame(one[key], other[key])) &&
    Object.keys(other).every((key) => key in one || isSame(undefined, other[key]))
  );
}

/** The entries of a list by their names; nothing when one has none. */
function entriesOf(list: readonly unknown[]): Map<string, unknown> | undefined {
  const entries = new Map<string, unknown>();
  for (const entry of list) {
    const name = isMembers(entry) ? names.map((member) => entry[member]).find(Boolean) : entry;
    if (name === undefined || name === null || typeof name === 'object') return undefined;
    let key = String(name);
    while (entries.has(key)) key += ' ';
    entries.set(key, entry);
  }
  return entries;
}

/**
 * Puts the work of two people together. `before` is the record as an edit began, `mine` as the user has left it, `now` as it
 * is stored. What only one of the two has changed counts. Lists go entry by entry, in the order in which they are stored:
 * what either has added stays, what either has removed goes.
 */
export function merge<T extends object>(before: T, mine: T, now: T, rules: MergeRules = {}): Merged<T> {
  const whole = new Set([...always.whole, ...(rules.whole ?? [])]);
  const together = [...(rules.together ?? []), ...always.together];
  const told = new Set(rules.told);
  const conflicts: Conflict[] = [];

  const both = (before: unknown, mine: unknown, now: unknown, path: string, member: string): unknown => {
    if (isSame(before, now)) return mine;
    if (isSame(mine, now) || isSame(before, mine)) {
      if (told.has(member)) conflicts.push({ path, now });
      return now;
    }
    if (!whole.has(member)) {
      if (isMembers(mine) && isMembers(now)) return members(isMembers(before) ? before : {}, mine, now, path);
      const lists = [before ?? [], mine, now].map((list) => (Array.isArray(list) ? entriesOf(list) : undefined));
      const [old, own, stored] = lists;
      if (old && own && stored) return entries(old, own, stored, path, member);
    }
    conflicts.push({ path, now });
    return mine;
  };

  const members = (before: Members, mine: Members, now: Members, path: string): Members => {
    const result: Members = {};
    const keys = new Set([now, mine].flatMap(Object.keys));
    for (const key of keys) {
      const group = together.find((each) => each.includes(key))?.filter((each) => keys.has(each)) ?? [];
      const isMine = group.some((each) => !isSame(before[each], mine[each]));
      const isTheirs = group.some((each) => !isSame(before[each], now[each]));
      if (isMine && isTheirs && group.some((each) => !isSame(mine[each], now[each]))) {
        result[key] = mine[key];
        if (!isSame(before[key], now[key]) && !isSame(mine[key], now[key]))
          conflicts.push({ path: `${path}/${key}`, now: now[key] });
      } else {
        result[key] = both(before[key], mine[key], now[key], `${path}/${key}`, key);
      }
    }
    return Object.fromEntries(Object.entries(result).filter(([, value]) => value !== undefined));
  };

  const entries = (
    before: Map<string, unknown>,
    mine: Map<string, unknown>,
    now: Map<string, unknown>,
    path: string,
    member: string,
  ): unknown[] => {
    const stored = [...now].flatMap(([name, entry]) => {
      if (mine.has(name)) return [both(before.get(name), mine.get(name), entry, `${path}/${name.trim()}`, member)];
      return before.has(name) ? [] : [entry];
    });
    const own = [...mine].filter(([name, entry]) => {
      if (now.has(name)) return false;
      if (!before.has(name)) return true;
      const isChanged = !isSame(before.get(name), entry);
      if (isChanged) conflicts.push({ path: `${path}/${name.trim()}`, now: undefined });
      return isChanged;
    });
    return [...stored, ...own.map(([, entry]) => entry)];
  };

  const record = members(before as Members, mine as Members, now as Members, '') as T;
  return { record, conflicts };
}

/** The heading above what somebody else has changed, or the same person on another device. */
export const changedLabel = 'Changed elsewhere';

/** "startTime" as a text says it: "start time". */
function wordsOf(name: string): string {
  return name.replace(/(?<=[a-z])([A-Z])/g, (capital) => ` ${capital.toLowerCase()}`);
}

/** "Meanwhile the start time was changed to 02:00 PM." */
export function conflictText({ path, now }: Conflict, name = wordsOf(path.slice(path.lastIndexOf('/') + 1))): string {
  const was = /[^su]s$/.test(name) ? 'were' : 'was';
  if (now === undefined || now === null || now === '') return `Meanwhile the ${name} ${was} removed.`;
  const value = typeof now === 'boolean' ? (now ? 'on' : 'off') : typeof now === 'object' ? '' : String(now);
  return `Meanwhile the ${name} ${was} changed${value && ` to ${value}`}.`;
}

const advice = {
  open: ['Save again to keep what you have entered.'],
  left: ['What you had entered was not saved.'],
  over: [],
};

/**
 * Tells the user of conflicts; nothing was saved. An edit that is open can be saved all the same, one whose page was left
 * is lost, and of one that is over nothing was left to save.
 */
export function conflictNotice(texts: readonly string[], edit: keyof typeof advice = 'open'): NoticeItem {
  return { label: changedLabel, messages: [...new Set(texts), ...advice[edit]], type: 'error' };
}
