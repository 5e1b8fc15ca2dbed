import { html } from 'lit';
import '../../foundation/loader';
import type { Entry } from '../entry';

const types = ['error', 'warning', 'success'] as const;

export const badge: Entry = {
  name: 'badge',
  draw: () => html`
    <p>
      <vx-badge></vx-badge>
      <vx-badge label="7"></vx-badge>
      <vx-badge label="1500"></vx-badge>
      <vx-badge label="Preliminary"></vx-badge>
      <vx-badge label="7" disabled></vx-badge>
    </p>
    <p>
      ${types.map(
        (type) => html`
          <vx-badge type=${type}></vx-badge>
          <vx-badge type=${type} show-label label="3"></vx-badge>
        `,
      )}
    </p>
  `,
};
