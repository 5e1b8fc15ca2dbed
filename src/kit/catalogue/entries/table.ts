import { html } from 'lit';
import '../../pickers/table/vx-table';
import type { Entry } from '../entry';

const people = [
  ['Okafor, Ines', 'Cardiac ultrasound', '3'],
  ['Brandt, Elias', 'MRI knee', '12'],
  ['Castellano, Rosa', 'Mobile X-ray chest', '1'],
] as const;

function cells([name, procedure, count]: (typeof people)[number]): unknown {
  return html`
    <vx-table-cell columns="10">${name}</vx-table-cell>
    <vx-table-cell columns="10">${procedure}</vx-table-cell>
    <vx-table-cell columns="4" number>${count}</vx-table-cell>
    <vx-table-cell icon><vx-icon button icon="more" size="s"></vx-icon></vx-table-cell>
  `;
}

const heads = html`
  <vx-table-row slot="header">
    <vx-table-head columns="10" sorted>Name</vx-table-head>
    <vx-table-head columns="10" unsortable>Procedures</vx-table-head>
    <vx-table-head columns="4" number>Count</vx-table-head>
    <vx-table-head icon unsortable></vx-table-head>
  </vx-table-row>
`;

function frozen(slot: string, [name, procedure, count]: (typeof people)[number] | readonly string[]): unknown {
  return html`
    <vx-table-row freeze slot=${slot}>
      <vx-table-cell slot="frozen-left" columns="24">${name}</vx-table-cell>
      ${[1, 2, 3].map(
        () => html`<vx-table-cell slot="scrollable" columns="12" min-width="12rem">${procedure}</vx-table-cell>`,
      )}
      <vx-table-cell slot="frozen-right" columns="24">${count}</vx-table-cell>
    </vx-table-row>
  `;
}

export const table: Entry = {
  name: 'table',
  draw: () => html`
    <vx-table fit-content>
      ${heads}
      ${people.map((person, place) => html`<vx-table-row ?active=${place === 1}>${cells(person)}</vx-table-row>`)}
    </vx-table>
    <br />
    <vx-table fit-content>
      ${heads}
      <vx-table-row expanded>
        ${cells(people[0])}
        <vx-table-row expanded>
          ${cells(people[1])}
          <vx-table-row>${cells(people[2])}</vx-table-row>
        </vx-table-row>
      </vx-table-row>
      <vx-table-row>${cells(people[1])}</vx-table-row>
    </vx-table>
    <br />
    <vx-table fit-content freeze lwidth="25%" mwidth="55%" rwidth="20%">
      ${frozen('header', ['Name', 'Procedures', 'Count'])} ${people.map((person) => frozen('', person))}
    </vx-table>
  `,
};
