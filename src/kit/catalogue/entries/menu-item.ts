import { html } from 'lit';
import '../../overlays/menu-item/vx-menu-item';
import type { Entry } from '../entry';

const long = 'Cardiac ultrasound with contrast agent and a label that is longer than its line';

export const menuItem: Entry = {
  name: 'menu-item',
  draw: () => html`
    <div role="list" aria-label="Entries">
      <vx-menu-item label="View" icon="user-avatar"></vx-menu-item>
      <vx-menu-item label="Cancel" icon="cancel" class="hover"></vx-menu-item>
      <vx-menu-item label="Delete" icon="delete" active></vx-menu-item>
      <vx-menu-item label="Reject" icon="delete" disabled></vx-menu-item>
      <vx-menu-item label="Focused" class="focus"></vx-menu-item>
      <vx-menu-item label="Option" checkbox active></vx-menu-item>
      <vx-menu-item label="Some of them" checkbox active indeterminate></vx-menu-item>
      <vx-menu-item label=${long}></vx-menu-item>
      <vx-menu-item label=${long} icon="studies" label-rows="auto"></vx-menu-item>
      <vx-menu-item label="With controls">
        <vx-icon slot="functions" button icon="edit" size="s"></vx-icon>
      </vx-menu-item>
      <vx-menu-item label="Above" icon="calendar" vertical-alignment></vx-menu-item>
    </div>
    <div role="list" aria-label="Tree">
      <vx-menu-item label="Ultrasound" expanded>
        <vx-menu-item label="Carotid duplex"></vx-menu-item>
        <vx-menu-item label="Cardiac"><vx-menu-item label="Contrast"></vx-menu-item></vx-menu-item>
      </vx-menu-item>
      <vx-menu-item label="Bone density scan"></vx-menu-item>
    </div>
  `,
};
