import { html } from 'lit';
import '../../feedback/splash-screen/vx-splash-screen';
import '../../foundation/button/vx-button';
import '../../foundation/text/vx-text';
import type { Entry } from '../entry';

const picture = 'linear-gradient(160deg, #1976d2, #0c2f5a)';

export const splashScreen: Entry = {
  name: 'splash-screen',
  draw: () => html`
    <div style="position: relative; height: 62rem">
      <vx-splash-screen modal label="Orvanta" version="Version 1.0" image=${picture}>
        <vx-button label="Login"></vx-button>
        <vx-text style="text-align: center">Customer Support</vx-text>
        <vx-text slot="info" size="body-2" color="secondary"
          >Dispatches health specialists to service requests.</vx-text
        >
      </vx-splash-screen>
    </div>
    <div style="position: relative; height: 62rem">
      <vx-splash-screen label="Orvanta" progress="40" info="Loading"></vx-splash-screen>
    </div>
  `,
};
