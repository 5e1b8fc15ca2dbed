import { Injectable, signal } from '@angular/core';

const navigationDrawer = 'drawer-left-mobile-1';

/** Which drawers and dialogs are open, by the id of their element. */
@Injectable({ providedIn: 'root' })
export class Overlays {
  private readonly opened = signal<ReadonlySet<string>>(new Set());

  isOpen(id: string): boolean {
    return this.opened().has(id);
  }

  open(id: string): void {
    this.opened.update((ids) => (ids.has(id) ? ids : new Set(ids).add(id)));
  }

  close(id: string): void {
    this.opened.update((ids) => (ids.has(id) ? new Set([...ids].filter((other) => other !== id)) : ids));
  }

  openNavigation(): void {
    this.open(navigationDrawer);
  }

  closeNavigation(): void {
    this.close(navigationDrawer);
  }
}
