import type { PropertyValues } from 'lit';
import { property } from 'lit/decorators.js';
import { dispatchCustomEvent } from '../../foundation/events';
import type { KitElement } from '../../foundation/kit-element';
import { watchMoves, watchScrolls, watchSizes } from './surroundings';

// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Base = abstract new (...args: any[]) => KitElement;

/** What a scroll around the target does to the overlay; "hide" also closes it on the keys that scroll. */
export type ScrollAction = 'refit' | 'cancel' | 'hide';

function unused(node: unknown): void {
  console.warn('Please use this function in the implementing components with ', node);
}

/** Keeps an overlay beside its target while the page scrolls, resizes or moves. */
export function OverlayPlacementMixin<T extends Base>(base: T) {
  abstract class OverlayPlacementElement extends base {
    /** The element that opened the overlay. */
    @property({ attribute: false }) _invokerNode?: Element | null;
    /** The element that the overlay follows. */
    @property({ attribute: false }) _attachNode?: Element | null;
    /** "scrolling" follows scrolls and resizes, "any" every move of the target. */
    @property({ reflect: true, attribute: 'track-target-on' }) trackTargetOn: 'scrolling' | 'any' = 'scrolling';

    abstract visible?: boolean;
    abstract mobile?: boolean;
    abstract scrollAction: ScrollAction;
    abstract manualControlled?: boolean;
    abstract get _targetEl(): Element | null;

    private trackers: (() => void)[] = [];

    override connectedCallback(): void {
      super.connectedCallback();
      if (!this.hasUpdated) return;
      this.requestUpdate('_invokerNode', null);
      this.requestUpdate('_attachNode', null);
    }

    override disconnectedCallback(): void {
      super.disconnectedCallback();
      this.stopTracking();
      if (this._invokerNode) this._doSomethingWithOldInvokerNode(this._invokerNode);
    }

    protected override updated(changed: PropertyValues): void {
      super.updated(changed);
      if (changed.has('_invokerNode')) {
        const previous = changed.get('_invokerNode') as Element | null;
        if (previous) this._doSomethingWithOldInvokerNode(previous);
        if (this._invokerNode) this._doSomethingWithNewInvokerNode(this._invokerNode);
      }
      if (!changed.has('_attachNode') && !changed.has('visible')) return;
      this.stopTracking();
      if (this.visible && this._attachNode && this.isConnected) this.track(this._attachNode);
    }

    _setOverlayPlacement(target: Element): void {
      unused(target);
    }

    _doSomethingWithNewInvokerNode(node: Element): void {
      unused(node);
    }

    _doSomethingWithOldInvokerNode(node: Element): void {
      unused(node);
    }

    _canPositionOverlay(): boolean {
      return Boolean(this.visible && this._attachNode && !this.mobile);
    }

    _positionOverlayIfPossible(): void {
      if (this._canPositionOverlay() && this._attachNode) this._setOverlayPlacement(this._attachNode);
    }

    private track(attachNode: Element): void {
      const moved = (): void => this.handleMove();
      this.trackers.push(watchSizes([attachNode, this], () => this._positionOverlayIfPossible()));
      const follow = (): void => (attachNode.isConnected ? this._positionOverlayIfPossible() : this.withdraw());
      this.trackers.push(watchMoves(attachNode, this.trackTargetOn === 'any' ? moved : follow));
      if (this.trackTargetOn === 'scrolling') {
        // Ignore scrolls inside the overlay: they do not move its target.
        const scrolled = (event: Event): void => void (event.composedPath().includes(this) || moved());
        this.trackers.push(watchScrolls(attachNode, scrolled));
      }
      const target = this._targetEl;
      if (target && this._canPositionOverlay()) this._setOverlayPlacement(target);
    }

    private stopTracking(): void {
      for (const stop of this.trackers.splice(0)) stop();
    }

    private handleMove(): void {
      if (!this.visible) return;
      if (this.scrollAction === 'refit') this._positionOverlayIfPossible();
      else this.withdraw();
    }

    private withdraw(): void {
      if (this.manualControlled) return;
      this.visible = false;
      dispatchCustomEvent(this, 'overlay-closed');
    }
  }
  return OverlayPlacementElement;
}
