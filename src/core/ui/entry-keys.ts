/**
 * Tells the entries of a list apart that have no ids of their own. Each then keeps its elements when another one goes:
 * nothing slides under a pointer that rests on a button, and the focus stays with its entry.
 *
 *     rows = computed(() => this.shifts().map((shift, index) => ({ key: this.keys.at(index), shift })));
 *     @for (row of rows(); track row.key) { … }
 *
 * The key has to lie in the row: Angular asks for those of the former rows again, after `remove`.
 */
export class EntryKeys {
  private readonly keys: object[] = [];

  at(index: number): object {
    return (this.keys[index] ??= {});
  }

  /** Call it when an entry is removed. */
  remove(index: number): void {
    this.keys.splice(index, 1);
  }
}
