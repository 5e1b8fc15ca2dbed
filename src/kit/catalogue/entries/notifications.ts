import { html } from 'lit';
import '../../feedback/notifications/vx-notifications';
import '../../foundation/button/vx-button';
import type { Entry } from '../entry';

function notify(event: Event): void {
  const item = document.createElement('vx-notification-item');
  Object.assign(item, { label: 'Success', type: 'success', duration: 'long', visible: true });
  item.message = 'Service request updated successfully.';
  item.addEventListener('close', () => item.remove());
  (event.currentTarget as Element).nextElementSibling?.append(item);
}

export const notifications: Entry = {
  name: 'notifications',
  draw: () => html`
    <div>
      <vx-button label="Notify" color="secondary" @click=${notify}></vx-button>
      <vx-notifications></vx-notifications>
    </div>
    <div style="display: grid; gap: 1rem; max-width: 24rem; margin-top: 1rem">
      <vx-notification-item visible label="Success" type="success" message="Service request updated successfully.">
      </vx-notification-item>
      <vx-notification-item visible new type="error" message="The request could not be saved."></vx-notification-item>
      <vx-notification-item visible sticky icon="time" label="Installing New Update">
        <div>The page loads again in 10 seconds.</div>
        <div>Nothing is lost.</div>
        <vx-button slot="footer" label="Ok"></vx-button>
      </vx-notification-item>
      <vx-notification-item
        visible
        flat
        label="Appointment moved"
        message="Lakeside Medical Center"
      ></vx-notification-item>
      <vx-notification-item
        visible
        inline
        sticky
        type="warning"
        label="Escalated to Jonas Weir"
        message="No specialist accepted within 30 minutes."
      ></vx-notification-item>
      <vx-notification-item
        visible
        inline
        sticky
        type="error"
        message="Already at another site."
      ></vx-notification-item>
      <vx-notification-item visible compact sticky type="success" label="Success" message="Tag created successfully">
        <vx-button slot="footer" label="Ok" color="secondary"></vx-button>
      </vx-notification-item>
      <vx-notification-item
        visible
        compact
        type="success"
        label="You have arrived!"
        message="At Lakeside Medical Center."
      >
        <vx-button slot="footer" size="m" label="Facing delay?" color="secondary"></vx-button>
      </vx-notification-item>
    </div>
  `,
};
