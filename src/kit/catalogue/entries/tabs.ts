import { html } from 'lit';
import '../../frame/tabs/vx-tabs';
import type { Entry } from '../entry';

export const tabs: Entry = {
  name: 'tabs',
  draw: () => html`
    <vx-tabs role="tablist" aria-label="Texts">
      <vx-tab-item label="Users" active></vx-tab-item>
      <vx-tab-item label="Order Forms" badge="7"></vx-tab-item>
      <vx-tab-item label="Tags" badge=""></vx-tab-item>
      <vx-tab-item label="Reports" disabled></vx-tab-item>
      <vx-tab-item label="Draft" closable></vx-tab-item>
      <vx-tab-item label="Escalation Paths" badge="warning"></vx-tab-item>
      <vx-tab-item label="Procedures"></vx-tab-item>
    </vx-tabs>
    <br />
    <vx-tabs role="tablist" aria-label="Icons">
      <vx-tab-item label="Dashboard" icon="dashboard"></vx-tab-item>
      <vx-tab-item label="Appointments" icon="calendar" active></vx-tab-item>
      <vx-tab-item label="Requests" icon="structured-report" badge="3"></vx-tab-item>
      <vx-tab-item icon="settings" aria-label="Settings"></vx-tab-item>
    </vx-tabs>
    <br />
    <vx-tabs role="tablist" aria-label="Patients">
      <vx-tab-item patient label="Lindqvist, Teodora" info="04/17/1958" active></vx-tab-item>
      <vx-tab-item patient label="Okafor, Ines" info="11/02/1971"></vx-tab-item>
    </vx-tabs>
    <br />
    <vx-tabs role="tablist" aria-label="Condensed" condensed>
      <vx-tab-item label="Week" active></vx-tab-item>
      <vx-tab-item label="Day"></vx-tab-item>
      <vx-tab-item label="Today" icon="calendar"></vx-tab-item>
    </vx-tabs>
  `,
};
