import { html } from 'lit';
import '../../foundation/button/vx-button';
import '../../pickers/accordion/vx-accordion';
import type { Entry } from '../entry';

export const accordion: Entry = {
  name: 'accordion',
  draw: () => html`
    <p><vx-accordion label="Patient Information" info="2 open fields" icon="patient"></vx-accordion></p>
    <p>
      <vx-accordion label="Appointment Details" expanded>
        <span>Tuesday, March 10</span>
        <span>Lakeside Medical Center</span>
        <vx-button slot="footer" label="Cancel" color="secondary"></vx-button>
        <vx-button slot="footer" label="Update"></vx-button>
      </vx-accordion>
    </p>
    <p><vx-accordion label="Flat, arrow first" flat arrow-invert></vx-accordion></p>
    <p><vx-accordion label="Disabled" info="Nothing to see" disabled></vx-accordion></p>
    <vx-accordion><span slot="header">A header of the page</span></vx-accordion>
  `,
};
