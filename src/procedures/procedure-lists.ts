/** How every list of procedures is searched and sorted. */

/** The entries whose name contains the text, in upper or lower case. Without a text, all of them. */
export function searchProcedures<T>(list: readonly T[], text: string, nameOf: (entry: T) => string): readonly T[] {
  const wanted = text.trim().toLowerCase();
  return wanted ? list.filter((entry) => nameOf(entry).toLowerCase().includes(wanted)) : list;
}

/** By name in capitals, in a list of its own. */
export function sortProcedures<T>(list: readonly T[], nameOf: (entry: T) => string): T[] {
  const keys = new Map(list.map((entry) => [entry, nameOf(entry).toUpperCase()]));
  return list.toSorted((a, b) => {
    const [first, second] = [keys.get(a)!, keys.get(b)!];
    return first < second ? -1 : Number(first > second);
  });
}

/** "Imaging>Joint>Knee" is "Joint - Knee" below its root. */
export function pathBelowRoot(parentHierarchy: string): string {
  return parentHierarchy.split('>').slice(1).join(' - ');
}
