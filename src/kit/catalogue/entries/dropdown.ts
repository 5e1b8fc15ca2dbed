import { html } from 'lit';
import '../../foundation/divider/vx-divider';
import '../../foundation/dropdown/vx-dropdown';
import '../../foundation/grid/vx-grid';
import type { Entry } from '../entry';

const cities = ['Oakland', 'Berkeley', 'Alameda', 'San Leandro', 'Emeryville', 'Richmond', 'Hayward', 'Fremont'];
const options = (active?: string): unknown =>
  cities.map((city) => html`<vx-menu-item label=${city} ?active=${city === active}></vx-menu-item>`);

export const dropdown: Entry = {
  name: 'dropdown',
  draw: () => html`
    <vx-grid spacing="m" fit-content>
      <vx-dropdown columns="6" col-s="12" label="City" mandatory>${options()}</vx-dropdown>
      <vx-dropdown columns="6" col-s="12" label="City" hint="Where the patient lives"
        >${options('Alameda')}</vx-dropdown
      >
      <vx-dropdown columns="6" col-s="12" label="Cities" multi-select>${options('Berkeley')}</vx-dropdown>
      <vx-dropdown columns="6" col-s="12" label="Type to filter" editable value="Hayward">${options()}</vx-dropdown>
      <vx-dropdown columns="6" col-s="12" label="With icons" items="3">
        <vx-menu-item label="Phone" icon="phone" active></vx-menu-item>
        <vx-menu-item label="Calendar" icon="calendar"></vx-menu-item>
        <vx-divider></vx-divider>
        <vx-menu-item label="None" icon="cancel" disabled></vx-menu-item>
      </vx-dropdown>
      <vx-dropdown columns="6" col-s="12" label="City" error error-message="Choose a city">${options()}</vx-dropdown>
      <vx-dropdown columns="6" col-s="12" label="City" readonly>${options('Oakland')}</vx-dropdown>
      <vx-dropdown columns="6" col-s="12" label="City" disabled>${options('Oakland')}</vx-dropdown>
      <vx-dropdown columns="6" col-s="12" label="Condensed" condensed>${options()}</vx-dropdown>
      <vx-dropdown columns="6" col-s="12" label="Condensed" condensed no-border>${options('Fremont')}</vx-dropdown>
    </vx-grid>
  `,
};
