import { html } from 'lit';
import '../../foundation/button/vx-button';
import type { Entry } from '../entry';

const colors = ['primary', 'secondary', 'tertiary'] as const;

export const button: Entry = {
  name: 'button',
  draw: () => html`
    ${colors.map(
      (color) => html`
        <p>
          <vx-button color=${color} label="Save"></vx-button>
          <vx-button color=${color} label="Save" disabled></vx-button>
          <vx-button color=${color} label="Add" icon="plus" icon-position="left" size="m"></vx-button>
          <vx-button color=${color} label="Call" icon="phone"></vx-button>
          <vx-button color=${color} label="Call" icon="phone" disabled></vx-button>
        </p>
      `,
    )}
    <p>
      <vx-button label="Medium" size="m"></vx-button>
      <vx-button label="Large" size="l"></vx-button>
      <vx-button label="As wide as its content, however long" size="max-content"></vx-button>
    </p>
    <vx-button label="Full width" size="full-width" color="secondary"></vx-button>
  `,
};
