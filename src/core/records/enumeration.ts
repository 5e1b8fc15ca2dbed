/** The member name of a value, for the enumerations whose names travel and whose values are shown. */
export function memberName<T extends Record<string, string | number>>(
  enumeration: T,
  value: unknown,
): keyof T | undefined {
  return Object.keys(enumeration).find((name) => enumeration[name] === value);
}
