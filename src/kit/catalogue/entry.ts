/** One element of the catalogue: its states, drawn once for each scale. */
export interface Entry {
  readonly name: string;
  readonly draw: () => unknown;
}
