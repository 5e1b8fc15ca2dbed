import { html } from 'lit';
import '../../pickers/toggle/vx-toggle';
import type { Entry } from '../entry';

export const toggle: Entry = {
  name: 'toggle',
  draw: () => html`
    <p>
      <vx-toggle aria-label="Off" aria-checked="false"></vx-toggle>
      <vx-toggle aria-label="On" active></vx-toggle>
      <vx-toggle aria-label="Neutral" active neutral></vx-toggle>
      <vx-toggle aria-label="Disabled" aria-checked="false" disabled></vx-toggle>
      <vx-toggle aria-label="On and disabled" active disabled></vx-toggle>
    </p>
    <vx-toggle label="Auto Sync" active></vx-toggle>
  `,
};
