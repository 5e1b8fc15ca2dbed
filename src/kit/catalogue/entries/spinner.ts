import { html } from 'lit';
import '../../feedback/spinner/vx-spinner';
import type { Entry } from '../entry';

export const spinner: Entry = {
  name: 'spinner',
  draw: () => html`
    <p>
      <vx-spinner size="s"></vx-spinner>
      <vx-spinner></vx-spinner>
      <vx-spinner label="Loading service requests..."></vx-spinner>
    </p>
  `,
};
