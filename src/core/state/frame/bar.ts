import { computed, Injectable, type Signal, signal, type TemplateRef } from '@angular/core';

/** What a page puts into the bar at the top of a narrow window. */
export interface PageBar {
  readonly title: Signal<string>;
  /** The id of the bar's element, where it is not the frame's own. */
  readonly id: Signal<string | undefined>;
  /** Whether the frame's icon for its menu stands at the left. */
  readonly hasMenu: Signal<boolean>;
  /** Whether the frame's bell stands at the right. */
  readonly hasBell: Signal<boolean>;
  /** The page's own icons, each with `slot="left"` or `slot="right"`. */
  readonly icons: TemplateRef<unknown>;
}

/**
 * The bars of the open pages. The innermost page's bar shows: that of a page within another one, or of a record that
 * fills the page.
 */
@Injectable({ providedIn: 'root' })
export class Bars {
  private readonly open = signal<readonly PageBar[]>([]);
  /** The bar to show. Without any, the frame shows its own. */
  readonly shown = computed(() => this.open().at(-1));

  add(bar: PageBar): void {
    this.open.update((bars) => [...bars, bar]);
  }

  remove(bar: PageBar): void {
    this.open.update((bars) => bars.filter((other) => other !== bar));
  }
}
