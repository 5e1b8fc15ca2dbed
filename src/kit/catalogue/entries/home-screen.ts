import { html } from 'lit';
import '../../frame/home-screen/vx-home-screen';
import type { Entry } from '../entry';

export const homeScreen: Entry = {
  name: 'home-screen',
  draw: () => html`
    <vx-home-screen style="height: 20rem">
      <vx-home-card label="Patients" notifications="3"></vx-home-card>
      <vx-home-card label="Appointments" icon="calendar" errors="2"><div>Next at 14:30</div></vx-home-card>
    </vx-home-screen>
  `,
};
