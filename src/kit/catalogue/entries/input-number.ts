import { html } from 'lit';
import '../../pickers/input-number/vx-input-number';
import type { Entry } from '../entry';

export const inputNumber: Entry = {
  name: 'input-number',
  draw: () => html`
    <p><vx-input-number label="Age" value="42" min="0" max="150" mandatory></vx-input-number></p>
    <p><vx-input-number label="Empty" hint="In minutes"></vx-input-number></p>
    <p><vx-input-number label="Error" value="5" error error-message="At least 10 minutes"></vx-input-number></p>
    <p><vx-input-number label="Disabled" value="42" disabled></vx-input-number></p>
    <p><vx-input-number label="Read-only" value="42" readonly></vx-input-number></p>
    <vx-input-number label="Condensed" value="42" condensed></vx-input-number>
  `,
};
