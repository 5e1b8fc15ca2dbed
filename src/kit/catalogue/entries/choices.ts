import { html } from 'lit';
import '../../foundation/checkbox/vx-checkbox';
import '../../foundation/radio/vx-radio-group';
import type { Entry } from '../entry';

export const choices: Entry = {
  name: 'choices',
  draw: () => html`
    <vx-checkbox label="Wheelchair access" active></vx-checkbox>
    <vx-checkbox label="Some of the procedures" active indeterminate></vx-checkbox>
    <vx-checkbox label="Neutral" active neutral></vx-checkbox>
    <vx-checkbox label="Interpreter"></vx-checkbox>
    <vx-checkbox label="Oxygen" disabled></vx-checkbox>
    <vx-checkbox label="Chosen for good" active disabled></vx-checkbox>
    <br />
    <vx-radio-group aria-label="Reason">
      <vx-radio-button label="Cancelled upon Request"></vx-radio-button>
      <vx-radio-button label="Service no longer needed" active></vx-radio-button>
      <vx-radio-button label="Others" disabled></vx-radio-button>
    </vx-radio-group>
    <br />
    <vx-radio-group aria-label="Period" horizontal>
      <vx-radio-button label="Day"></vx-radio-button>
      <vx-radio-button label="Week"></vx-radio-button>
    </vx-radio-group>
  `,
};
