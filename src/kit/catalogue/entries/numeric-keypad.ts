import { html } from 'lit';
import '../../pickers/input-number/vx-input-number';
import type { Entry } from '../entry';

export const numericKeypad: Entry = {
  name: 'numeric-keypad',
  draw: () => html`
    <p><vx-input-number label="With a number pad" keypad value="42"></vx-input-number></p>
    <vx-numeric-keypad visible style="position: static"></vx-numeric-keypad>
  `,
};
