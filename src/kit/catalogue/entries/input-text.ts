import { html } from 'lit';
import '../../foundation/grid/vx-grid';
import '../../foundation/input-text/vx-input-text';
import type { Entry } from '../entry';

export const inputText: Entry = {
  name: 'input-text',
  draw: () => html`
    <vx-grid spacing="m" fit-content>
      <vx-input-text columns="6" col-s="12" label="City" mandatory></vx-input-text>
      <vx-input-text columns="6" col-s="12" label="City" value="Oakland" mandatory></vx-input-text>
      <vx-input-text columns="6" col-s="12" label="Telephone" value="415 555" error error-message="Enter 10 digits">
      </vx-input-text>
      <vx-input-text columns="6" col-s="12" label="Patient ID" hint="As printed on the referral"></vx-input-text>
      <vx-input-text columns="6" col-s="12" label="Zip code" value="94612" success></vx-input-text>
      <vx-input-text columns="6" col-s="12" label="Weight" value="212" safety></vx-input-text>
      <vx-input-text columns="6" col-s="12" label="First Name" value="Ines" readonly></vx-input-text>
      <vx-input-text columns="6" col-s="12" label="Department" readonly></vx-input-text>
      <vx-input-text
        columns="6"
        col-s="12"
        label="Zip code"
        value="94612"
        disabled
        hint="From the address"
      ></vx-input-text>
      <vx-input-text columns="6" col-s="12" label="City" disabled mandatory success></vx-input-text>
      <vx-input-text columns="6" col-s="12" label="Condensed" condensed></vx-input-text>
      <vx-input-text columns="6" col-s="12" label="Condensed" value="Oakland" condensed error></vx-input-text>
      <vx-input-text columns="6" col-s="12" label="With icon" value="14:30">
        <vx-icon slot="icon" icon="time" size="s" button aria-label="Choose a time"></vx-icon>
      </vx-input-text>
      <vx-input-text
        columns="6"
        col-s="12"
        label="No line, and a label that is far too long for it"
        no-border
      ></vx-input-text>
      <vx-input-text columns="12" label="Notes" textarea hint="Up to 500 characters"></vx-input-text>
      <vx-input-text columns="12" label="Notes" textarea resizable rows="2" value="Uses a walker."></vx-input-text>
      <vx-input-text columns="12" label="Condensed notes" textarea condensed rows="2"></vx-input-text>
    </vx-grid>
  `,
};
