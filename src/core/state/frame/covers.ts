import { inject, Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { followLayers, type LayerController } from '../../../kit/overlays/layers/layer-controller';
import { ScreenMode } from './screen-mode';

/** Something that covers the page. */
export interface Cover {
  /** Whether it covers no page of a wide window, as a chosen record, which stands beside its list there. */
  readonly isBeside?: boolean;
  /** Closes it by its own ✕ or arrow, with all that this asks. */
  leave(): void;
}

/**
 * All that covers the page now, in the order in which it was opened. Nobody has to enter a dialog, menu or drawer: the
 * kit tells of each of them, and `*appPageBar` of records that fill a narrow window.
 */
@Injectable({ providedIn: 'root' })
export class Covers {
  private readonly screen = inject(ScreenMode);
  private readonly open: Cover[] = [];
  private readonly changes = new Subject<void>();
  readonly changes$ = this.changes.asObservable();

  constructor() {
    const isCover = (layer: LayerController): boolean => !layer.isPassive;
    followLayers({
      opened: (layer) => isCover(layer) && this.enter(layer),
      closed: (layer) => this.remove(layer),
    });
    // What stands beside the list covers it once a tablet is turned.
    this.screen.screenWidth$.subscribe(() => this.changes.next());
  }

  /** What the user sees on top of the page. */
  get top(): Cover | undefined {
    return this.open.findLast(({ isBeside }) => !isBeside || !this.screen.isDesktopView);
  }

  enter(cover: Cover): void {
    this.open.push(cover);
    this.changes.next();
  }

  remove(cover: Cover): void {
    const place = this.open.indexOf(cover);
    if (place < 0) return;
    this.open.splice(place, 1);
    this.changes.next();
  }
}
