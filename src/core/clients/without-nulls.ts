/**
 * Removes all members that are null, because pages check only for missing ones. Changes the given answer itself: it may
 * hold thousands of rows. Entries of lists keep their places.
 */
export function withoutNulls<T>(answer: T): T {
  if (Array.isArray(answer)) {
    for (const entry of answer) withoutNulls(entry);
  } else if (typeof answer === 'object') {
    for (const name in answer) {
      if (answer[name] === null) Reflect.deleteProperty(answer, name);
      else withoutNulls(answer[name]);
    }
  }
  return answer;
}
