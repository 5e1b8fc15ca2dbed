import { html } from 'lit';
import '../../foundation/page/vx-page';
import '../../foundation/text/vx-text';
import type { Entry } from '../entry';

export const page: Entry = {
  name: 'page',
  draw: () => html`
    <vx-page style="height: 16rem">
      <vx-text slot="access" size="header-1">Access bar</vx-text>
      <vx-text slot="left" style="width: 6rem">Left</vx-text>
      <vx-text style="background: var(--base-3)">Body</vx-text>
      <vx-text slot="footer">Footer</vx-text>
    </vx-page>
  `,
};
