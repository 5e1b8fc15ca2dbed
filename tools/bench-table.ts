// Scrolls a table of 1000 rows to its end and selects the last one, beside the same table of plain HTML.
import type { Page } from '@playwright/test';

const columns = [0, 1, 2, 3, 4, 5, 6, 7];
const rows = Array.from({ length: 1000 }, (_, row) => row);

function tableOf(body: string, head: string, cell: (text: string) => string, row: (cells: string) => string): string {
  const lines = rows.map((at) => row(columns.map((column) => cell(`Row ${at}, ${column}`)).join('')));
  return `<div style="height: 40rem; overflow: auto"><${body}>${head}${lines.join('')}</${body}></div>`;
}

export const kitTable = tableOf(
  'vx-table',
  `<vx-table-row slot="header">${'<vx-table-head columns="3" unsortable>Head</vx-table-head>'.repeat(8)}</vx-table-row>`,
  (text) => `<vx-table-cell columns="3">${text}</vx-table-cell>`,
  (cells) => `<vx-table-row>${cells}</vx-table-row>`,
);
export const plainTable = tableOf(
  'table',
  `<tr>${'<th>Head</th>'.repeat(8)}</tr>`,
  (text) => `<td>${text}</td>`,
  (cells) => `<tr>${cells}</tr>`,
);

/** `scroller` and `row` name elements, " >>> " leads into a shadow tree. Answers milliseconds. */
function useTable(page: Page, markup: string, scroller: string, row: string): Promise<[frame: number, click: number]> {
  return page.evaluate(
    async ([markup, scroller, row]) => {
      const place = document.createElement('div');
      document.body.append(place);
      place.innerHTML = markup!;
      const frame = (): Promise<number> => new Promise(requestAnimationFrame);
      for (let turn = 0; turn < 10; turn += 1) await frame();
      const find = (selector: string): HTMLElement => {
        const [outer = '', inner] = selector.split(' >>> ');
        const element = [...place.querySelectorAll<HTMLElement>(outer)].at(-1)!;
        return inner ? element.shadowRoot!.querySelector<HTMLElement>(inner)! : element;
      };
      const body = find(scroller!);
      let longest = 0;
      let last = await frame();
      for (let turn = 0; turn < 60; turn += 1) {
        body.scrollTop += body.scrollHeight / 60;
        const now = await frame();
        longest = Math.max(longest, now - last);
        last = now;
      }
      const start = performance.now();
      find(row!).click();
      for (let turn = 0; turn < 10; turn += 1) await null;
      body.getBoundingClientRect();
      const click = performance.now() - start;
      place.remove();
      return [longest, click];
    },
    [markup, scroller, row],
  );
}

export async function benchTable(page: Page): Promise<void> {
  const [frame, click] = await useTable(page, kitTable, 'vx-table >>> .table-wrapper', 'vx-table-row >>> #wrapper');
  const [plainFrame, plainClick] = await useTable(page, plainTable, 'div', 'tr');
  console.log(
    `the same table, longest frame while scrolling: ${frame.toFixed(0)} ms, plain HTML ${plainFrame.toFixed(0)} ms; ` +
      `choosing a row: ${click.toFixed(1)} ms, plain HTML ${plainClick.toFixed(1)} ms`,
  );
}
