import { html } from 'lit';
import '../../foundation/button/vx-button';
import '../../overlays/tooltip/vx-tooltip';
import type { Entry } from '../entry';

export const tooltip: Entry = {
  name: 'tooltip',
  draw: () => html`
    <p>
      <vx-button id="below" label="Below" color="secondary"></vx-button>
      <vx-tooltip target="below" label="Saves the request" placement="bottom"></vx-tooltip>
    </p>
    <p>
      <vx-button id="titled" label="With a title" color="secondary"></vx-button>
      <vx-tooltip
        target="titled"
        title="Escalation"
        label="No specialist has accepted."
        error
        placement="right"
      ></vx-tooltip>
    </p>
    <p>
      <vx-button id="pointed" label="At the pointer" color="secondary"></vx-button>
      <vx-tooltip target="pointed" label="Here" placement="pointer" delay></vx-tooltip>
    </p>
  `,
};
