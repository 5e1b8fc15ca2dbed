import { Component, input } from '@angular/core';
import { kitElements } from '../kit/angular';
import type { MapComponent } from './map';

/** Says that a typed address is not the one of the pin, and offers to move the pin there once the map is drawn. */
@Component({
  selector: 'app-unplaced-address',
  imports: [kitElements],
  template: `
    <div aria-live="polite" aria-atomic="true">
      @if (isShown()) {
        <vx-icon icon="warning" size="s" />
        <vx-text>The pin on the map, and with it the time zone, is still at another address.</vx-text>
        @if (map()?.isReady()) {
          <vx-button size="m" color="secondary" label="Find this address" (click)="map()!.lookUpAddress()" />
        }
      }
    </div>
  `,
  styles: `
    div {
      display: flex;
      gap: 0.5rem;
      align-items: center;
    }
    vx-icon,
    vx-button {
      flex: none;
    }
  `,
})
export class UnplacedAddressComponent {
  readonly isShown = input(false);
  readonly map = input.required<MapComponent | undefined>();
}
