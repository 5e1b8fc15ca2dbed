import { html } from 'lit';
import '../../foundation/button/vx-button';
import '../../foundation/card/vx-card';
import type { Entry } from '../entry';

export const card: Entry = {
  name: 'card',
  draw: () => html`
    <vx-card label="Lakeside Medical Center" icon="hospital">
      <vx-icon slot="functions" icon="more" size="s" button aria-label="More"></vx-icon>
      1200 Harbor Blvd, Oakland, 94612
      <vx-button slot="footer" color="secondary" label="Cancel"></vx-button>
      <vx-button slot="footer" label="Update"></vx-button>
    </vx-card>
    <br />
    <vx-card label="Appointments" icon="calendar" badge="12" href="#card"></vx-card>
    <br />
    <vx-card label="Reports" icon="structured-report" href="#card" disabled></vx-card>
    <br />
    <vx-card label="Picture" image-icon="image">An image area without an image</vx-card>
  `,
};
