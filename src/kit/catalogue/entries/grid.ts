import { html } from 'lit';
import '../../foundation/card/vx-card';
import '../../foundation/divider/vx-divider';
import '../../foundation/grid/vx-grid';
import type { Entry } from '../entry';

export const grid: Entry = {
  name: 'grid',
  draw: () => html`
    <vx-grid fit-content>
      <vx-card columns="6" col-s="12" label="6, on phones 12"></vx-card>
      <vx-card columns="6" col-s="12" label="6, on phones 12"></vx-card>
      <vx-card columns="4" col-s="0" label="4"></vx-card>
      <vx-card columns="8" col-s="12" label="8, on phones 12"></vx-card>
    </vx-grid>
    <vx-divider spacing="l"></vx-divider>
    <p>
      Monday
      <vx-divider vertical style="height: 1.5rem"></vx-divider>
      Tuesday
    </p>
  `,
};
