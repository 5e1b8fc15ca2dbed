import { sharedRules } from './shared-styles';

/** A number is a length in rem; a text stands as it is. */
type TokenValue = number | string;

/** The values of one token at the scales s, m, l and xl. A scale that is left out inherits the value. */
export type TokenRow = readonly [s: TokenValue, m?: TokenValue, l?: TokenValue, xl?: TokenValue];

type TokenTable = Readonly<Record<string, TokenRow>>;

const scales = [':root, [vx-scale="s"]', '[vx-scale="m"]', '[vx-scale="l"]', '[vx-scale="xl"]'] as const;

let sheet: CSSStyleSheet | undefined;

/** The one global sheet. It stands first in the document head, so that the application's own sheets win over it. */
function globalSheet(): CSSStyleSheet {
  if (!sheet) {
    const style = document.createElement('style');
    style.id = 'vx-global';
    style.textContent = sharedRules;
    document.head.prepend(style);
    sheet = style.sheet as CSSStyleSheet;
  }
  return sheet;
}

/** Adds a rule that has to reach the whole document. */
export function addGlobalRule(rule: string): void {
  const { cssRules } = globalSheet();
  globalSheet().insertRule(rule, cssRules.length);
}

/** Declares tokens for all scales: the row `height` of the element `button` becomes `--vx-button-height`. */
export function declareTokens(element: string, table: TokenTable): void {
  declareProperties(`--vx-${element}-`, table);
}

export function declareProperties(prefix: string, table: TokenTable): void {
  scales.forEach((selector, scale) => {
    const values = Object.entries(table).flatMap(([name, row]) => {
      const value = row[scale];
      if (value === undefined) return [];
      return `${prefix}${name}: ${typeof value === 'number' && value !== 0 ? `${value}rem` : value}`;
    });
    if (values.length) addGlobalRule(`${selector} { ${values.join('; ')} }`);
  });
}
