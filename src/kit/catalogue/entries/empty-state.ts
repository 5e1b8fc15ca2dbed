import { html } from 'lit';
import '../../foundation/button/vx-button';
import '../../pickers/empty-state/vx-empty-state';
import type { Entry } from '../entry';

export const emptyState: Entry = {
  name: 'empty-state',
  draw: () => html`
    <div style="height: 20rem">
      <vx-empty-state icon="calendar" header="No appointments" label="Open requests can be accepted.">
        <vx-button slot="footer" label="Open requests" size="m"></vx-button>
      </vx-empty-state>
    </div>
    <div style="height: 8rem"><vx-empty-state label="Drop files here" drag-and-drop></vx-empty-state></div>
  `,
};
