import { html } from 'lit';
import '../../pickers/breadcrumbs/vx-breadcrumbs';
import type { Entry } from '../entry';

export const breadcrumbs: Entry = {
  name: 'breadcrumbs',
  draw: () => html`
    <p>
      <vx-breadcrumbs>
        <vx-breadcrumb-item label="Manage" href="#breadcrumbs"></vx-breadcrumb-item>
        <vx-breadcrumb-item label="A name that is too long to be shown" href="#breadcrumbs"></vx-breadcrumb-item>
        <vx-breadcrumb-item label="Ultrasound"></vx-breadcrumb-item>
      </vx-breadcrumbs>
    </p>
  `,
};
