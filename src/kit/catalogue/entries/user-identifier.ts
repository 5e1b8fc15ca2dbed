import { html } from 'lit';
import '../../frame/user-identifier/vx-user-identifier';
import type { Entry } from '../entry';

export const userIdentifier: Entry = {
  name: 'user-identifier',
  draw: () => html`
    <p>
      <vx-user-identifier image="user-avatar" name="Maren Holt" info="Administrator"></vx-user-identifier>
      <vx-user-identifier name="Ines Okafor" info="A role that is too long for its line"></vx-user-identifier>
      <vx-user-identifier name="Guest" unauthenticated></vx-user-identifier>
      <vx-user-identifier unauthenticated></vx-user-identifier>
    </p>
  `,
};
