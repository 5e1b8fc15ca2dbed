import { html } from 'lit';
import '../../frame/pagination/vx-pagination';
import type { Entry } from '../entry';

export const pagination: Entry = {
  name: 'pagination',
  draw: () => html`
    <vx-pagination pages="5" current-page="2"></vx-pagination>
    <vx-pagination pages="20"></vx-pagination>
  `,
};
