import { css, type ReactiveController, type ReactiveControllerHost } from 'lit';
import { enterTopLayer, leaveTopLayer } from '../overlays/layers/top-layer';

/** Lets an element lie over the whole page while its `overlay` is set, and veils what is below. */
export class PageCover implements ReactiveController {
  private isOn = false;

  constructor(private readonly host: ReactiveControllerHost & HTMLElement & { overlay?: boolean }) {
    host.addController(this);
  }

  hostConnected(): void {
    if (this.host.overlay) this.host.requestUpdate();
  }

  hostUpdated(): void {
    const isOn = this.host.isConnected && !!this.host.overlay;
    if (isOn === this.isOn) return;
    if (isOn) enterTopLayer(this.host);
    else this.leave();
    this.isOn = isOn;
  }

  hostDisconnected(): void {
    if (this.isOn) this.leave();
    this.isOn = false;
  }

  private leave(): void {
    leaveTopLayer(this.host);
    // Browsers hide an element with this attribute while it is not in the top layer.
    this.host.removeAttribute('popover');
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
    background: rgba(var(--ui-7), var(--opacity-3));
    color: var(--text-primary);
    backdrop-filter: blur(0.125rem);
  }
`;
