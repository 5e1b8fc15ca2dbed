import { Component } from '@angular/core';
import { kitElements } from '../../kit/angular';

/** Stands in the place of the times of a day that is off. */
@Component({
  selector: 'app-unavailable-day',
  imports: [kitElements],
  template: `<vx-text size="body-1" color="secondary">Unavailable</vx-text>`,
  styles: `
    :host {
      display: grid;
      place-content: center;
      box-sizing: border-box;
      height: 2.5rem;
      border: 0.0625rem solid rgba(var(--ui-1), var(--opacity-6));
      border-radius: 0.125rem;
    }
  `,
})
export class UnavailableDayComponent {}
