import { html } from 'lit';
import '../../foundation/loader';
import type { Entry } from '../entry';

const sizes = ['xs', 's', 'm', 'l'] as const;
const names = ['calendar', 'edit', 'filter', 'notification-center', 'error', 'success', 'warning', 'information'];

export const icon: Entry = {
  name: 'icon',
  draw: () => html`
    ${sizes.map((size) => html`<p>${names.map((name) => html`<vx-icon icon=${name} size=${size}></vx-icon>`)}</p>`)}
    <p>
      <vx-icon icon="edit" button></vx-icon>
      <vx-icon icon="edit" button disabled></vx-icon>
      <vx-icon icon="filter" button toggle active></vx-icon>
      <vx-icon icon="notification-center" button badge="12"></vx-icon>
      <vx-icon icon="notification-center" badge=""></vx-icon>
      <vx-icon icon="patient-add" color="rgb(var(--ui-2))"></vx-icon>
      <vx-icon icon="print-error"></vx-icon>
      <vx-icon icon="url('/assets/icons/orvanta.svg')"></vx-icon>
    </p>
  `,
};
