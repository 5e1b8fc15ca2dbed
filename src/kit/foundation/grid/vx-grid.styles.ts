import { css, unsafeCSS } from 'lit';

const twelve = Array.from({ length: 12 }, (_, index) => index + 1);

function spans(attribute: string, line: 'column' | 'row' = 'column'): string {
  return twelve.map((count) => `::slotted([${attribute}='${count}']) { grid-${line}: span ${count}; }`).join('\n');
}

// Twelve columns have eleven gaps: on the narrowest places these must not take the whole width.
const spacings = Object.entries({ s: 0.5, m: 1, l: 1.5 }).map(
  ([spacing, rem]) => `:host([spacing='${spacing}']) { gap: ${rem}rem min(${rem}rem, 8%); }`,
);

// If `columns` or `col-m` hides a child, a narrower window cannot show it again: the spans do not set "display".
export const styles = css`
  :host {
    display: grid;
    grid-template-columns: repeat(12, 1fr);
    height: 100%;
  }
  ::slotted(*) {
    width: auto;
    min-width: 0;
    min-height: 0;
  }
  ${unsafeCSS(spacings.join(''))}
  :host([fit-content]) {
    height: fit-content;
  }

  ${unsafeCSS(spans('columns'))}
  ${unsafeCSS(spans('rows', 'row'))}
  ::slotted([columns='0']) {
    display: none !important;
  }
  @media (max-width: 64.0625rem) {
    ${unsafeCSS(spans('col-m'))}
    ::slotted([col-m='0']) {
      display: none !important;
    }
  }
  @media (max-width: 47.9375rem) {
    ${unsafeCSS(spans('col-s'))}
    ::slotted([col-s='0']) {
      display: none !important;
    }
  }
`;
