/** Makes something of each record and keeps it, so that a poll redraws only the rows of changed records. */
export function madeOnce<Source extends object, Made>(make: (source: Source) => Made): (source: Source) => Made {
  const known = new WeakMap<Source, Made>();
  return (source) => {
    if (!known.has(source)) known.set(source, make(source));
    return known.get(source)!;
  };
}
