import { html } from 'lit';
import '../../pickers/tag/vx-tag';
import type { Entry } from '../entry';

export const tag: Entry = {
  name: 'tag',
  draw: () => html`
    <p>
      <vx-tag label="Ultrasound"></vx-tag>
      <vx-tag label="Removable" removable></vx-tag>
      <vx-tag label="Selectable" selectable></vx-tag>
      <vx-tag label="Chosen" selectable active removable></vx-tag>
      <vx-tag label="Disabled" disabled removable></vx-tag>
    </p>
    <p>
      <vx-tag label="Condensed" condensed></vx-tag>
      <vx-tag label="Condensed" condensed removable></vx-tag>
    </p>
  `,
};
