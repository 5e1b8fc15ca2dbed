const list = new Intl.ListFormat('en');

/**
 * Splits what was chosen from lists such as procedures and tags. An entry that was deleted meanwhile, or deleted and made
 * anew, would be dropped in silence by the services: name it to the user before anything is saved.
 */
export function keepOffered<T>(
  chosen: readonly T[],
  isOffered: (entry: T) => boolean,
  nameOf: (entry: T) => string,
): { readonly kept: T[]; readonly told: string[] } {
  const gone = chosen.filter((entry) => !isOffered(entry)).map(nameOf);
  return {
    kept: chosen.filter(isOffered),
    told: gone.length ? [`${list.format(gone)} can no longer be chosen.`] : [],
  };
}
