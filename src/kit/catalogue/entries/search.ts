import { html } from 'lit';
import '../../foundation/button/vx-button';
import '../../foundation/grid/vx-grid';
import '../../foundation/search/vx-search';
import '../../foundation/text/vx-text';
import type { Entry } from '../entry';

const procedures = ['Cardiac ultrasound', 'Carotid duplex', 'Bone density scan', 'MRI knee', 'Mobile X-ray chest'];
const people = [
  { id: 'ines.okafor@lakeside.example', name: 'Ines Okafor' },
  { id: 'jonas.weir@northbay.example', name: 'Jonas Weir' },
];

export const search: Entry = {
  name: 'search',
  draw: () => html`
    <vx-grid spacing="m" fit-content>
      <vx-search columns="6" col-s="12" label="Search Procedures" .searchArray=${procedures} whole-string>
        <vx-text slot="empty">No procedure goes by this name.</vx-text>
        <vx-button slot="empty" label="Add" color="secondary"></vx-button>
      </vx-search>
      <vx-search columns="6" col-s="12" label="Search People" .searchArray=${people} multiline whole-string></vx-search>
      <vx-search columns="6" col-s="12" value="Okafor"></vx-search>
      <vx-search columns="6" col-s="12" label="Search By Email Id or Name" disabled></vx-search>
    </vx-grid>
  `,
};
