import { html } from 'lit';
import '../../foundation/button/vx-button';
import '../../frame/wrapper/vx-wrapper';
import type { Entry } from '../entry';

export const wrapper: Entry = {
  name: 'wrapper',
  draw: () => html`
    <vx-wrapper spacing="m">
      <vx-button label="No" color="secondary"></vx-button>
      <vx-button label="Yes"></vx-button>
    </vx-wrapper>
    <br />
    <vx-wrapper direction="column" spacing="l"
      ><div>First line</div>
      <div>Second line</div></vx-wrapper
    >
  `,
};
