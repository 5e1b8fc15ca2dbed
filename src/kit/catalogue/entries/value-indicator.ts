import { html } from 'lit';
import '../../feedback/value-indicator/vx-value-indicator';
import type { Entry } from '../entry';

export const valueIndicator: Entry = {
  name: 'value-indicator',
  draw: () => html`
    <p>
      <vx-value-indicator icon="time" value="42" unit="min" status="success" label="Time to arrival">
        <span slot="footer">Today</span>
      </vx-value-indicator>
      <vx-value-indicator size="s" icon="time" value="42" unit="min" status="success" label="Time to arrival">
      </vx-value-indicator>
    </p>
  `,
};
