import { html } from 'lit';
import '../../foundation/button/vx-button';
import '../../overlays/menu-item/vx-menu-item';
import '../../overlays/popover/vx-popover';
import type { Entry } from '../entry';

const items = html`
  <vx-menu-item label="View" icon="user-avatar"></vx-menu-item>
  <vx-menu-item label="Cancel" icon="cancel"></vx-menu-item>
  <vx-menu-item label="Delete" icon="delete"></vx-menu-item>
`;

export const popover: Entry = {
  name: 'popover',
  draw: () => html`
    <div>
      <vx-icon id="more" button icon="more" aria-label="Menu of the row"></vx-icon>
      <vx-popover target="more" position="right-up" .viewport=${document.documentElement}>${items}</vx-popover>
    </div>
    <div>
      <vx-button id="help" label="Help" color="secondary"></vx-button>
      <vx-popover target="help" position="bottom" label="Escalation" type="warning" passive sticky>
        <vx-icon slot="functions" button icon="settings" size="s"></vx-icon>
        <div>No specialist has accepted the request within thirty minutes.</div>
        <vx-button slot="footer" label="Assign"></vx-button>
      </vx-popover>
    </div>
    <div>
      <vx-button id="blurred" label="Translucent" color="secondary" size="max-content"></vx-button>
      <vx-popover
        target="blurred"
        position="right"
        label="A long label that wraps onto lines"
        label-rows="auto"
        blur-background
      >
        Profile
      </vx-popover>
    </div>
  `,
};
