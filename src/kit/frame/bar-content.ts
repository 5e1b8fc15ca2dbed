import type { ReactiveController, ReactiveControllerHost } from 'lit';

/** Lets a bar adapt its content: after each update of the bar, and whenever something in it was added or moved. */
export class BarContent implements ReactiveController {
  private readonly watcher = new MutationObserver(() => this.changed());

  constructor(
    private readonly host: ReactiveControllerHost & HTMLElement,
    private readonly changed: () => void,
  ) {
    host.addController(this);
  }

  hostConnected(): void {
    this.watcher.observe(this.host, { childList: true, subtree: true, attributeFilter: ['slot'] });
  }

  hostUpdated(): void {
    this.changed();
  }

  hostDisconnected(): void {
    this.watcher.disconnect();
  }
}
