import { html } from 'lit';
import '../../foundation/text/vx-text';
import type { Entry } from '../entry';

const sizes = ['super-header', 'header-1', 'header-2', 'title-1', 'title-2', 'body-1', 'body-2'] as const;

export const text: Entry = {
  name: 'text',
  draw: () => html`
    ${sizes.map((size) => html`<vx-text size=${size}>Weekly hours (${size})</vx-text>`)}
    <vx-text color="secondary">14:30 (Facility Time Zone)</vx-text>
    <vx-text disabled>Not available</vx-text>
    <vx-text href="#text">Set Location</vx-text>
  `,
};
