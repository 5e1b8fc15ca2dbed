import { html } from 'lit';
import '../../frame/access-bar/vx-access-bar';
import '../../frame/tabs/vx-tabs';
import '../../frame/user-identifier/vx-user-identifier';
import type { Entry } from '../entry';

const tabs = html`
  <vx-tabs slot="tabs" role="tablist" aria-label="Areas">
    <vx-tab-item label="Service Requests" active></vx-tab-item>
    <vx-tab-item label="Reports"></vx-tab-item>
  </vx-tabs>
`;

export const accessBar: Entry = {
  name: 'access-bar',
  draw: () => html`
    <vx-access-bar label="ORVANTA">
      ${tabs}
      <vx-icon slot="functions" button icon="help" size="s"></vx-icon>
      <vx-icon slot="functions" button icon="notification-center" size="s" badge="3"></vx-icon>
      <vx-user-identifier slot="user" image="user-avatar" name="Maren Holt" info="Administrator"></vx-user-identifier>
      <vx-icon slot="left" button icon="menu"></vx-icon>
      <vx-icon slot="right" button icon="notification-center" badge="3"></vx-icon>
    </vx-access-bar>
    <br />
    <vx-access-bar condensed native embedded label="ORVANTA">${tabs}</vx-access-bar>
    <br />
    <vx-access-bar mobile label="EDIT REQUEST">
      <vx-icon slot="left" button icon="cancel"></vx-icon>
      <vx-icon slot="right" button icon="reset"></vx-icon>
      <vx-icon slot="right" button icon="checkmark"></vx-icon>
    </vx-access-bar>
  `,
};
