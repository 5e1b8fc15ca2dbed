import { html } from 'lit';
import '../../frame/nav-bar/vx-nav-bar';
import type { Entry } from '../entry';

export const navBar: Entry = {
  name: 'nav-bar',
  draw: () => html`
    <vx-nav-bar role="none" slot="nav">
      <vx-tabs role="tablist" aria-label="Management">
        <vx-tab-item label="Users" active></vx-tab-item>
        <vx-tab-item label="Tags"></vx-tab-item>
      </vx-tabs>
      <vx-icon slot="functions" button icon="filter" size="s"></vx-icon>
    </vx-nav-bar>
    <br />
    <vx-nav-bar role="none" slot="footer">
      <vx-tabs role="tablist" aria-label="Areas">
        <vx-tab-item label="Dashboard" icon="dashboard"></vx-tab-item>
        <vx-tab-item label="Appointments" icon="calendar" active></vx-tab-item>
        <vx-tab-item label="Requests" icon="structured-report"></vx-tab-item>
      </vx-tabs>
    </vx-nav-bar>
  `,
};
