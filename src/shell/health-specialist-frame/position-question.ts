import { Component, inject } from '@angular/core';
import { PhoneContainer } from '../../core/session/platform/phone-container';
import { kitElements } from '../../kit/angular';

/** Says what the position is for before Android asks for it. Google Play wants these words, and an answer to them. */
@Component({
  selector: 'app-position-question',
  imports: [kitElements],
  template: `
    @if (position?.question(); as answer) {
      <vx-modal label="Your location" modalWidth="min(24rem, 94vw)" modalHeight="fit-content" sticky visible>
        Orvanta collects location data in the background, also while the screen is off, to mark you as arrived, to count
        your mileage and to offer you requests near you. You can switch this off under Settings in the menu.
        <vx-button closes slot="footer" label="Not now" color="secondary" (click)="answer(false)" />
        <vx-button slot="footer" label="Agree" (click)="answer(true)" />
      </vx-modal>
    }
  `,
})
export class PositionQuestionComponent {
  protected readonly position = inject(PhoneContainer, { optional: true })?.position;
}
