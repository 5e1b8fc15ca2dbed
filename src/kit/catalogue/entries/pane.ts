import { html } from 'lit';
import '../../foundation/button/vx-button';
import '../../foundation/page/vx-page';
import '../../frame/pane/vx-pane';
import type { Entry } from '../entry';

export const pane: Entry = {
  name: 'pane',
  draw: () => html`
    <vx-page flat style="height: 24rem">
      <vx-pane slot="left" size="14rem" label="Availability" behavior="collapse">
        <vx-icon slot="functions" button icon="filter" size="s"></vx-icon>
        <div>Calendar</div>
        <div>Legend</div>
        <vx-button slot="footer" label="Update"></vx-button>
      </vx-pane>
    </vx-page>
    <br />
    <vx-page flat style="height: 12rem">
      <vx-pane slot="right" size="condensed" behavior="condense" arrow-position="top">
        <div>Details</div>
        <vx-icon slot="condensed" button icon="calendar"></vx-icon>
        <vx-icon slot="condensed" button icon="user"></vx-icon>
      </vx-pane>
    </vx-page>
  `,
};
