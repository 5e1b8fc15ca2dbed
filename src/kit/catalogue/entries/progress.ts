import { html } from 'lit';
import '../../feedback/progress/vx-progress-radial';
import type { Entry } from '../entry';

const sizes = ['xs', 's', 'm', 'l', 'xl'] as const;

export const progress: Entry = {
  name: 'progress',
  draw: () => html`
    <p><vx-progress header="Report" label="40 %" value="40" info="128 of 320 rows"></vx-progress></p>
    <p>
      <vx-progress label="Waiting for the network" value="60" paused status="error" info="Paused">
        <vx-icon slot="functions" icon="reset" size="s"></vx-icon>
      </vx-progress>
    </p>
    <p><vx-progress info="Preparing" indeterminate></vx-progress></p>
    <p><vx-progress value="100" status="check_circle" info="Done"></vx-progress></p>
    <div style="display: flex; flex-wrap: wrap; gap: 1rem">
      ${sizes.map((size) => html`<vx-progress radial size=${size} label="12:04" value="63" style="width: auto"></vx-progress>`)}
      <vx-progress-radial label="100 %" value="100" style="width: auto"></vx-progress-radial>
      <vx-progress-radial header="Sync" info="A moment" indeterminate style="width: auto"></vx-progress-radial>
    </div>
  `,
};
