import { css, type ReactiveController, type ReactiveControllerHost } from 'lit';
import { enterTopLayer, leaveTopLayer } from '../overlays/layers/top-layer';
import { focusedElement } from '../overlays/placement/surroundings';

/**
 * Lets an element lie over the whole page while its `overlay` is set, and veils what is below. What was pressed is often
 * disabled meanwhile and loses the focus. The cover then keeps it and gives it back. In a dialog it also keeps it when
 * what was pressed has gone, because the page behind must not get it.
 */
export class PageCover implements ReactiveController {
  private isOn = false;
  private pressed: Element | null = null;

  constructor(private readonly host: ReactiveControllerHost & HTMLElement & { overlay?: boolean }) {
    host.addController(this);
  }

  hostConnected(): void {
    // Elements that are being disabled still have the focus until they are drawn.
    const focused = focusedElement();
    this.pressed = focused === document.body ? null : focused;
    if (this.host.overlay) this.host.requestUpdate();
  }

  hostUpdated(): void {
    const isOn = this.host.isConnected && !!this.host.overlay;
    if (isOn === this.isOn) return;
    this.isOn = isOn;
    if (isOn) {
      enterTopLayer(this.host);
      this.host.tabIndex = -1;
      setTimeout(() => {
        const isKept = this.pressed?.isConnected || this.host.closest('[role="dialog"]');
        if (this.isOn && isKept) this.passFocus(this.host);
      });
    } else this.leave();
  }

  hostDisconnected(): void {
    if (this.isOn) this.leave();
    this.isOn = false;
  }

  private leave(): void {
    leaveTopLayer(this.host);
    // Browsers hide an element with this attribute while it is not in the top layer.
    this.host.removeAttribute('popover');
    const { pressed } = this;
    // A turn later: what was pressed is enabled again then, and a dialog that closes now has returned the focus itself.
    setTimeout(() => this.passFocus(pressed));
  }

  /** Focuses an element unless another one has the focus. */
  private passFocus(to: Element | null): void {
    const focused = focusedElement();
    if (focused && focused !== document.body && focused !== this.host) return;
    (to as HTMLElement | null)?.focus({ preventScroll: true });
  }
}

export const coverStyles = css`
  :host([overlay]) {
    position: fixed;
    z-index: 999;
    inset: 0;
    display: flex;
    flex-direction: column;
    align-items: center;
    justify-content: center;
    box-sizing: border-box;
    width: 100%;
    max-width: none;
    height: 100%;
    max-height: none;
    margin: 0;
    padding: 1rem;
    border: 0;
    outline: 0;
    /*
     * White behind ring, bar and text, so that the page does not run through them. No blur: without a graphics card each
     * frame of a ring would blur the whole window, and hold up what it waits for.
     */
    background:
      radial-gradient(var(--cover-clearing), var(--base-3) 60%, transparent), rgba(var(--ui-7), var(--cover-opacity));
    color: var(--text-primary);
  }
`;
