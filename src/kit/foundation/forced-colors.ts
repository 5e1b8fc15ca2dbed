import { type CSSResult, unsafeCSS } from 'lit';

const line = 'outline: 0.0625rem solid; outline-offset: -0.0625rem';

/** What a part of an element looks like under a contrast theme, given the selector of that part. */
const looks = {
  /** A line in place of a shadow or a fill. */
  framed: (part: string) => `${part} { ${line} }`,
  /** The colours of a selection. */
  chosen: (part: string) => `${part} {
    forced-color-adjust: none;
    border-color: SelectedItem !important;
    outline-color: SelectedItemText !important;
    background: SelectedItem !important;
    color: SelectedItemText !important;
  }`,
  /** The text within a chosen part, where it has a colour of its own. */
  inner: (part: string) => `${part} { color: inherit !important }`,
  /** For a chosen part with content of the page: a bar at its start. */
  marked: (part: string) => `
  ${part} { position: relative }
  ${part}::before {
    content: '';
    position: absolute;
    inset: 0 auto 0 0;
    width: 0.375rem;
    forced-color-adjust: none;
    background: SelectedItem;
  }`,
  /** A drawing without text. */
  filled: (part: string) => `${part} { forced-color-adjust: none; background: CanvasText !important }`,
  /** Hides borders that only reserve space. */
  unlined: (part: string) => `${part} { border-color: Canvas !important }`,
  /** The focus ring, for parts that otherwise draw it as a shadow. */
  focused: (part: string) => `${part} { outline: var(--focus-outline) !important; outline-offset: -0.125rem }`,
  muted: (part: string) => `${part} { border-color: GrayText !important; color: GrayText !important }`,
} as const;

/**
 * Rules for contrast themes, such as those of Windows. There the browser replaces all colours and draws neither shadows
 * nor gradients, so parts that differ only in these need another look. The result has to stand last in a style sheet.
 */
export function forcedColors(parts: Partial<Record<keyof typeof looks, string>>): CSSResult {
  const rules = Object.entries(parts).map(([look, part]) => looks[look as keyof typeof looks](part));
  return unsafeCSS(`@media (forced-colors: active) { ${rules.join('\n')} }`);
}
