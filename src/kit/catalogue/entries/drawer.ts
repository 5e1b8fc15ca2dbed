import { html } from 'lit';
import '../../foundation/button/vx-button';
import '../../overlays/drawer/vx-drawer';
import '../../overlays/menu-item/vx-menu-item';
import type { Entry } from '../entry';
import { opener } from '../opener';

const items = ['Dashboard', 'Appointments', 'Requests'].map(
  (label) => html`<vx-menu-item label=${label}></vx-menu-item>`,
);

export const drawer: Entry = {
  name: 'drawer',
  draw: () => html`
    <div>
      ${opener('Menu at the left')}
      <vx-drawer label="Menu">${items}</vx-drawer>
    </div>
    <div>
      ${opener('Sheet at the bottom')}
      <vx-drawer position="bottom">${items}</vx-drawer>
    </div>
    <div>
      ${opener('Form at the right')}
      <vx-drawer label="Filter" position="right" drawer-width="30rem">
        <vx-icon slot="functions" button icon="reset" size="s"></vx-icon>
        <div>Fields</div>
        <vx-button slot="footer" label="Cancel" color="secondary"></vx-button>
        <vx-button slot="footer" label="Apply"></vx-button>
      </vx-drawer>
    </div>
  `,
};
