import { html } from 'lit';
import '../../foundation/loader';
import '../../pickers/image-segment/vx-image-segment';
import '../../pickers/image-segment/vx-image-text';
import '../../pickers/toolbar/vx-toolbar';
import type { Entry } from '../entry';

const tools = ['search', 'edit', 'delete'].map((icon) => html`<vx-icon button icon=${icon} size="s"></vx-icon>`);

export const imageSegment: Entry = {
  name: 'image-segment',
  draw: () => html`
    <vx-image-segment focus style="height: 18rem">
      <div style="background: linear-gradient(45deg, #123, #789)"></div>
      <vx-image-text slot="top-left">Okafor, Ines</vx-image-text>
      <vx-image-text slot="bottom-right" alignment="right">Mar 10, 2026</vx-image-text>
      <vx-toolbar slot="right">${tools}</vx-toolbar>
      <vx-toolbar slot="bottom">${tools}</vx-toolbar>
    </vx-image-segment>
  `,
};
