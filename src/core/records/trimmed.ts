/** The texts of an edit without the blanks around them, which come along when something is pasted. */
export function trimmed<Edit extends object>(edit: Edit): Edit {
  const entries = Object.entries(edit).map(([name, value]: [string, unknown]) => [
    name,
    typeof value === 'string' ? value.trim() : value,
  ]);
  return Object.fromEntries(entries) as Edit;
}
