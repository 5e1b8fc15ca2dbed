import { html } from 'lit';
import '../../pickers/switch/vx-switch';
import type { Entry } from '../entry';

const items = html`
  <vx-switch-item label="Day" active></vx-switch-item>
  <vx-switch-item label="Week"></vx-switch-item>
  <vx-switch-item label="Month"></vx-switch-item>
`;

export const switchEntry: Entry = {
  name: 'switch',
  draw: () => html`
    <p><vx-switch>${items}</vx-switch></p>
    <p><vx-switch condensed>${items}</vx-switch></p>
    <p><vx-switch disabled>${items}</vx-switch></p>
    <p>
      <vx-switch>
        <vx-switch-item icon="calendar" aria-label="Calendar" active></vx-switch-item>
        <vx-switch-item icon="patient" aria-label="Patients"></vx-switch-item>
      </vx-switch>
    </p>
    <vx-switch stretch>${items}</vx-switch>
  `,
};
