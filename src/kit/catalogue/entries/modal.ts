import { html } from 'lit';
import '../../foundation/button/vx-button';
import '../../overlays/menu-item/vx-menu-item';
import '../../overlays/modal/vx-modal';
import type { Entry } from '../entry';
import { opener } from '../opener';

const buttons = html`
  <vx-button slot="footer" label="No" color="secondary"></vx-button>
  <vx-button slot="footer" label="Yes"></vx-button>
`;

export const modal: Entry = {
  name: 'modal',
  draw: () => html`
    <div>
      ${opener('Question')}
      <vx-modal label="Cancel Service Request" type="warning" modal-height="auto">
        <div>Are you sure you want to cancel the service request?</div>
        <div>The specialist is told at once.</div>
        ${buttons}
      </vx-modal>
    </div>
    <div>
      ${opener('Only its owner closes it')}
      <vx-modal label="Access Denied" icon="lock" sticky modal-width="20rem" modal-height="12rem">
        Sign in again to go on.
        <vx-button
          slot="footer"
          label="Close"
          @click=${(event: Event) => (event.target as Element).closest('vx-modal')?.removeAttribute('visible')}
        ></vx-button>
      </vx-modal>
    </div>
    <div>
      ${opener('A long list')}
      <vx-modal label="Procedures">
        <vx-icon slot="functions" button icon="search" size="s"></vx-icon>
        <div role="list">
          ${Array.from({ length: 30 }, (_, index) => html`<vx-menu-item label="Procedure ${index + 1}"></vx-menu-item>`)}
        </div>
        ${buttons}
      </vx-modal>
    </div>
  `,
};
