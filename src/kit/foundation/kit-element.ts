import { LitElement, type PropertyValues } from 'lit';
import { dispatchChangedEvents } from './events';
import { isTouchDevice } from './platform';
import './typography';

/** The base class of all kit elements. */
export abstract class KitElement extends LitElement {
  /** Properties whose changes are announced by "<property>-changed" once an update is complete. */
  protected static readonly announced: readonly string[] = [];

  private changed?: PropertyValues;

  override connectedCallback(): void {
    super.connectedCallback();
    if (isTouchDevice()) this.classList.add('touch-device');
  }

  protected override update(changed: PropertyValues): void {
    this.changed = changed;
    super.update(changed);
  }

  // Announce the changes after the whole update, including the steps of subclasses: listeners then find the element
  // complete.
  protected override performUpdate(): void {
    super.performUpdate();
    const changed = this.changed;
    this.changed = undefined;
    if (changed) dispatchChangedEvents(this, changed, (this.constructor as typeof KitElement).announced);
  }
}

// Elements react to their own state after an update by design; the development build need not warn of each.
KitElement.disableWarning?.('change-in-update');
