import type { KitElement } from '../foundation/kit-element';

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- a mixin's base class has to have this very signature
type Base = abstract new (...args: any[]) => KitElement;

/** Calls `handleResize` at each resize of the window; the element keeps its first form until then. */
export function WindowResizeMixin<T extends Base>(base: T) {
  abstract class WindowResize extends base {
    private windowDimensionObserver?: (event: Event) => void;

    abstract handleResize(event: Event): void;

    override connectedCallback(): void {
      super.connectedCallback();
      this.windowDimensionObserver = this.handleResize.bind(this);
      window.addEventListener('resize', this.windowDimensionObserver);
    }

    override disconnectedCallback(): void {
      if (this.windowDimensionObserver) window.removeEventListener('resize', this.windowDimensionObserver);
      super.disconnectedCallback();
    }
  }
  return WindowResize;
}
